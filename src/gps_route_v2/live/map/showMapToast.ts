import { OverlayToast } from '../../../widgets/OverlayToast'

/** Tells what a button of the map did. */
export function showMapToast(text: string): void {
  new OverlayToast().show(text, {
    alignment: 'top',
    offset: 90,
    fullWidth: true,
    brandIcon: false,
  })
}
