/*
 * Gets permission for Bluetooth in up to two rounds: first its own popup and the system's
 * question, then, after a lasting refusal, a popup that leads to the settings. Later steps run
 * only if the earlier ones didn't decide.
 */
import { askForBluetooth, bluetoothPermission } from '../../platform/bluetooth'
import { openSettings } from '../../platform/links'
import type { PageOpener } from '../../toolkit/navigator'
import { type PermissionPopupContent, showPermissionPopup } from '../../widgets/PermissionPopup'
import { unlockText } from './unlockTexts'

export const BluetoothPermissionHelper = {
  /** Tells whether the phone's Bluetooth may be used, once the owner has decided. */
  async checkAndRequest(navigator: PageOpener): Promise<boolean> {
    if ((await bluetoothPermission()) === 'granted') return true
    // Turning down this popup ends it before the system is asked.
    if (!(await showPermissionPopup(navigator, forPermissions()).result)) return false
    const answer = await askForBluetooth()
    if (answer !== 'refused for good') return answer === 'granted'
    return (await showPermissionPopup(navigator, forSettings()).result) === true
  },
}

const forPermissions = (): PermissionPopupContent => ({
  title: unlockText('gps_vd_ubl_op_ble_perm_title'),
  message: unlockText('gps_vd_ubl_op_ble_perm_subtitle'),
  secondaryLabel: unlockText('gps_vd_ubl_op_deny_perm'),
  primaryLabel: unlockText('gps_vd_ubl_op_allow_perm'),
  onPrimary: popup => popup.close(true),
})

const forSettings = (): PermissionPopupContent => ({
  message: unlockText('gps_vd_ubl_op_go_settings_desc'),
  secondaryLabel: '',
  primaryLabel: unlockText('gps_vd_ubl_op_go_settings'),
  // The popup stays open while the user is in the settings.
  onPrimary: () => void openSettings('app'),
  // On the way back the permission is read again; without it the popup stays, so the user can try
  // once more.
  async onForegroundChange(inForeground, popup) {
    if (inForeground && (await bluetoothPermission()) === 'granted') popup.close(true)
  },
})
