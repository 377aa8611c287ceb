/*
 * Lays out a toast's message beside an icon, the brand's or the one for success; both have an
 * empty `alt`, so a screen reader hears just the message.
 */
import quorvantaIcon from './assets/icons/quorvanta_icon.svg'
import successIcon from './assets/icons/success_icon.svg'

export function ToastMessageRow({
  message,
  showBrandIcon,
}: {
  message: string
  showBrandIcon: boolean
}) {
  return (
    <div className="flex items-center gap-12 text-white">
      {showBrandIcon ? (
        <img src={quorvantaIcon} alt="" className="size-22 shrink-0" />
      ) : (
        <img src={successIcon} alt="" className="size-16 shrink-0" />
      )}
      <span className="regular-14 min-w-0 wrap-anywhere">{message}</span>
    </div>
  )
}
