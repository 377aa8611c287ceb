/*
 * Lays out an outcome as picture, headline and sentence, and offers ready-made variants as
 * functions on the component. Three of them set picture and style; the four named after an outcome
 * add the texts and build on the warning or success variant. Callers use them as plain functions
 * that return an element.
 */
import type { ReactNode } from 'react'
import { failureText } from '../../widgets/LoadView'
import success from '../assets/images/success.svg'
import apiError from '../assets/images/vehicleDetail/api_error.svg'
import warning from '../assets/images/vehicleDetail/warning.svg'
import { unlockText } from './unlockTexts'

type StatusViewProps = {
  image: ReactNode
  title: string
  subtitle: string
  subtitleStyle?: string
  /** Between title and subtitle. */
  subtitleGap?: number
}

/** How something ended: a picture, a headline, and what follows from it. */
export function StatusView({
  image,
  title,
  subtitle,
  subtitleStyle = 'regular-14 text-muted',
  subtitleGap = 0,
}: StatusViewProps) {
  return (
    <div className="mx-16 flex flex-col items-center text-center">
      {image}
      <h1 className="semiBold-20 mt-24" style={{ marginBottom: subtitleGap }}>
        {title}
      </h1>
      <p className={subtitleStyle}>{subtitle}</p>
    </div>
  )
}

type Texts = { title: string; subtitle: string }

/**
 * The empty alt text hides the picture from screen readers, since the title beside it says the
 * same.
 */
const picture = (address: string, size: string) => <img src={address} alt="" className={size} />

StatusView.withWarningIcon = (texts: Texts) => (
  <StatusView image={picture(warning, 'h-50')} {...texts} />
)

StatusView.withSuccessIcon = (texts: Texts) => (
  <StatusView image={picture(success, 'h-50')} {...texts} />
)

// Replaces the default subtitle style and gap; the icon variants keep the defaults.
StatusView.withErrorImage = (texts: Texts) => (
  <StatusView
    image={picture(apiError, 'h-120 w-118')}
    subtitleStyle="regular-16"
    subtitleGap={8}
    {...texts}
  />
)

StatusView.linkExpired = () =>
  StatusView.withWarningIcon({
    title: unlockText('gps_vd_ubl_dr_link_expire'),
    subtitle: unlockText('gps_vd_ubl_dr_link_expire_sub'),
  })

// Number and text are joined with nothing between them, so a space has to come from the text
// itself. The subtitle is a required prop, so it is passed empty.
StatusView.unlockSuccess = (vehicleNumber: string) =>
  StatusView.withSuccessIcon({
    title: vehicleNumber + unlockText('gps_vd_ubl_dr_unlock_success'),
    subtitle: '',
  })

StatusView.linkSent = (phoneNumber: string) =>
  StatusView.withSuccessIcon({
    title: unlockText('gps_vd_ubl_op_unlock_sent_success_title'),
    subtitle: unlockText('gps_vd_ubl_op_unlock_sent_success_subtitle', { value: phoneNumber }),
  })

// failureText gets both the failure and the general sentence with the phone number, so the wording
// can depend on the cause.
StatusView.linkSendFailed = (phoneNumber: string, failure: unknown) =>
  StatusView.withWarningIcon({
    title: unlockText('gps_vd_ubl_op_failed_send_link_title'),
    subtitle: failureText(
      failure,
      unlockText('gps_vd_ubl_op_failed_send_link_subtitle', { value: phoneNumber }),
    ),
  })
