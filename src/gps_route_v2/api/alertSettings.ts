/*
 * Describes alert settings as read and the smaller record that switches one alert's notification.
 * The update is strict: a null or missing field fails its check.
 */
import * as z from 'zod/mini'
import { flag, text, untyped } from '../../core/rest/kinds'

export const AlertSetting = z.object({
  /** The kind of alert, such as "GEOFENCE". */
  name: text,
  value: text,
  userCode: untyped,
  smsEnabled: flag,
  emailEnabled: flag,
  notificationEnabled: flag,
  appNotificationEnabled: flag,
  valueEnabled: flag,
})
export type AlertSetting = z.infer<typeof AlertSetting>

export const AlertSettingUpdate = z.object({ name: z.string(), notificationEnabled: z.boolean() })
export type AlertSettingUpdate = z.infer<typeof AlertSettingUpdate>
