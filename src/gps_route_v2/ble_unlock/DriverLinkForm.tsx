import { BookUser } from 'lucide-react'
import { useState } from 'react'
import { isWhatsAppInstalled, openWhatsApp } from '../../platform/links'
import { useNavigator } from '../../toolkit/navigator'
import { useHolder, useHolderListener, useHolderState } from '../../toolkit/scope'
import { AppButton } from '../../widgets/AppButton'
import whatsApp from '../../widgets/assets/icons/whatsapp_icon.svg'
import { FieldError } from '../../widgets/FieldError'
import { failureText } from '../../widgets/LoadView'
import { lastTenDigits, PhoneNumberField } from '../../widgets/PhoneNumberField'
import { pickContactWithPermission } from '../../widgets/pickContactWithPermission'
import { Spinner } from '../../widgets/Spinner'
import { ToastService } from '../../widgets/toastService'
import { useTrackingRoutes } from '../routes'
import { DriverLinkController } from './driverLinkController'
import { ownerErrorText } from './OwnerErrorPage'
import { driverLinkEvents } from './unlockEvents'
import { unlockText } from './unlockTexts'

/** Sends the link to a number, or lets the owner forward it through his own WhatsApp. */
export function DriverLinkForm() {
  const { replace } = useTrackingRoutes()
  const link = useHolder(DriverLinkController)
  const state = useHolderState(link)
  const [isResend] = useState(state.kind === 'DriverLinkResendRequested')
  const [number, setNumber] = useState('')
  const isInvalid = state.kind === 'DriverLinkInvalidNumber'

  useHolderListener(link, async next => {
    if (next.kind === 'DriverLinkSucceeded' && next.success === 'whatsappSuccess')
      replace('driverLinkShared')
    if (next.kind === 'DriverLinkFailed' && next.error === 'linkGenError')
      ToastService.show(failureText(next.failure, ownerErrorText()))
    if (next.kind !== 'DriverLinkGenerated') return
    const outcome = await openWhatsApp(next.message)
    if (outcome === 'opened') link.add({ kind: 'WhatsAppLinkShared' })
    else ToastService.show(notOpened[outcome])
  })
  const sendToNumber = () => {
    driverLinkEvents.share(number)
    link.add({ kind: 'SendLinkToNumber', number })
  }
  const shareByWhatsApp = async () => {
    driverLinkEvents.whatsApp()
    if (await isWhatsAppInstalled()) link.add({ kind: 'GenerateLinkForWhatsApp' })
    else ToastService.show('WhatsApp is not installed on this phone')
  }

  return (
    <div className="flex min-h-full flex-col">
      <div className="grow px-16 py-12">
        <h1 className="semiBold-20">
          {unlockText(isResend ? 'gps_vd_ubl_op_resend_link' : 'gps_vd_ubl_op_give_driver_number')}
        </h1>
        <p className="regular-14 mt-4 mb-16 text-dim">
          {unlockText('gps_vd_ubl_op_unlock_shared_number')}
        </p>
        <DriverPhoneField number={number} setNumber={setNumber} isInvalid={isInvalid} />
        {isInvalid && <FieldError>{unlockText('gps_vd_ubl_op_invalid_number')}</FieldError>}
      </div>
      <div className="flex gap-12 p-16">
        <AppButton
          aria-label="WhatsApp"
          className="size-48 shrink-0 bg-[#49c857] text-white"
          onTap={shareByWhatsApp}
        >
          {isRunning(state, 'linkGenProgress') ? (
            <Spinner className="size-24" />
          ) : (
            <img src={whatsApp} alt="" className="size-24" />
          )}
        </AppButton>
        <AppButton.filled aria-label={unlockText('gps_vd_ubl_op_share_link')} onTap={sendToNumber}>
          {isRunning(state, 'linkSendProgress') ? (
            <Spinner className="size-24 text-white" />
          ) : (
            unlockText('gps_vd_ubl_op_share_link')
          )}
        </AppButton.filled>
      </div>
    </div>
  )
}

const notOpened = {
  'needs tap': 'Tap WhatsApp again to share the link',
  unavailable: 'WhatsApp could not be opened',
}

const isRunning = (state: DriverLinkController['state'], progress: string) =>
  state.kind === 'DriverLinkInProgress' && state.progress === progress

type DriverPhoneFieldProps = {
  number: string
  setNumber: (number: string) => void
  isInvalid: boolean
}

function DriverPhoneField({ number, setNumber, isInvalid }: DriverPhoneFieldProps) {
  const navigator = useNavigator()
  const pick = async () => {
    driverLinkEvents.contacts()
    const contact = await pickContactWithPermission(navigator)
    setNumber(lastTenDigits(contact?.phone ?? '').replace(/^0+/, ''))
  }
  return (
    <PhoneNumberField
      value={number}
      onChanged={setNumber}
      placeholder="Enter Phone Number"
      aria-label="Phone number"
      aria-invalid={isInvalid}
      trailing={
        <AppButton.icon label="Contacts" className="-mr-16 text-brand" onTap={pick}>
          <BookUser size={24} className={isInvalid ? 'text-muted' : undefined} />
        </AppButton.icon>
      }
    />
  )
}
