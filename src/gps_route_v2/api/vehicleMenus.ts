import * as z from 'zod/mini'
import type {
  BottomSheetImageEnum,
  BottomSheetObdEnum,
  BottomSheetTopPanelImageEnum,
  StatusEnum,
} from '../../core/enums'
import { list, nested, orElse, text, untyped, whole } from '../../core/rest/kinds'

export const StaticMenuItem = z.object({
  key: oneOf<BottomSheetImageEnum>({
    NAVIGATE: 'navigate',
    GEOFENCE: 'geofence',
    NEAR_BY: 'nearBy',
    VIEW_PUMPS: 'viewPumps',
    THEFT_REPORT: 'theftReport',
    INSIGHTS: 'insights',
    PARKING: 'parking',
    SHARE: 'share',
    RELAY: 'relay',
    REPORTS: 'reports',
    VEHICLE_SCORE: 'vehicleScore',
    DCM: 'dcm',
  }),
  text,
  status: text,
  meta_data: untyped,
})
export type StaticMenuItem = z.infer<typeof StaticMenuItem>

export const TopMenuItem = z.object({
  key: oneOf<BottomSheetTopPanelImageEnum>({
    NAVIGATE: 'navigate',
    PLAY_ROUTE: 'playRoute',
    SHARE: 'share',
    ROUTE_HISTORY: 'routeHistory',
  }),
  text,
  status: text,
  meta_data: untyped,
})
export type TopMenuItem = z.infer<typeof TopMenuItem>

export const MenuItemMetadata = z.object({
  /** Seconds. */
  duration_option_list: list(z.int()),
  /** km/h. */
  speed_limit: whole,
})
export type MenuItemMetadata = z.infer<typeof MenuItemMetadata>

export const ObdMenuItem = z.object({
  key: oneOf<BottomSheetObdEnum>({ ENGINE: 'engine', ALARM: 'alarm', SERVICE: 'service' }),
  text,
  status: orElse(oneOf<StatusEnum>({ ON: 'on', OFF: 'off', TURNING_OFF: 'turningOFF' }), 'none'),
  meta_data: nested(MenuItemMetadata),
})
export type ObdMenuItem = z.infer<typeof ObdMenuItem>

export const StaticBottomMenu = menuOf(StaticMenuItem)
export type StaticBottomMenu = z.infer<typeof StaticBottomMenu>
export const TopBottomMenu = menuOf(TopMenuItem)
export type TopBottomMenu = z.infer<typeof TopBottomMenu>
export const ObdBottomMenu = menuOf(ObdMenuItem)
export type ObdBottomMenu = z.infer<typeof ObdBottomMenu>

/** What the owner can do with a truck: more actions, buttons over the map, device controls. */
export const VehicleMenuSet = z.object({
  static_bottom_menu: nested(StaticBottomMenu),
  top_bottom_menu: nested(TopBottomMenu),
  obd_bottom_menu: nested(ObdBottomMenu),
})
export type VehicleMenuSet = z.infer<typeof VehicleMenuSet>

export type VehicleMenuQuery = { vehicleId: number; excludeList: string[] }

function oneOf<Member extends string>(members: Record<string, Member>) {
  const known = new Map(Object.entries(members))
  return z.pipe(
    z.string(),
    z.transform((key: string): Member | 'none' => known.get(key) ?? 'none'),
  )
}

/** Items that this version does not know are dropped. */
function menuOf<Item extends { key: string }>(item: z.ZodMiniType<Item>) {
  const known = z.transform((items: Item[]) => items.filter(({ key }) => key !== 'none'))
  return z.object({ items: z.pipe(list(item), known) })
}
