/*
 * Asks a yes-or-no question about a ticket and swaps it for a spinner while the answer is on its
 * way, then for words of thanks. The state lives in a TicketFeedbackController that the inner
 * component owns; a tap tracks the answer and sends it there, and what giveFeedback returns
 * becomes the props of the thanks. The frame around them stays, so only its content changes.
 */
import { t } from '../../core/languages'
import { useHolderState, useOwn } from '../../toolkit/scope'
import { AppButton } from '../../widgets/AppButton'
import { Spinner } from '../../widgets/Spinner'
import type { TicketFeedbackRequest } from '../api/tickets'
import thumbsUp from '../assets/icon/icon_thumbs_up.svg'
import smileyNo from '../assets/images/smiley_no.svg'
import smileyYes from '../assets/images/smiley_yes.svg'
import { PhoneLinkedText } from '../contact/PhoneLinkedText'
import { ServerEventTracker } from '../serverEventTracker'
import { TicketFeedbackController } from './ticketFeedbackController'

type TicketFeedbackBlockProps = { ticketId: string; question: string }

/** Asks how a ticket went, until the answer is taken. */
export const TicketFeedbackBlock = (asked: TicketFeedbackBlockProps) => (
  <div className="flex min-h-80 flex-col items-center justify-center gap-16 bg-page p-24 text-center">
    <Feedback {...asked} />
  </div>
)

function Feedback({ ticketId, question }: TicketFeedbackBlockProps) {
  const controller = useOwn(() => new TicketFeedbackController())
  const state = useHolderState(controller)
  // Any state but these two shows the question, so it can be answered again when sending has
  // failed.
  if (state.kind === 'TicketFeedbackLoading') return <Spinner />
  if (state.kind === 'TicketFeedbackDone') return <Thanks {...state.data} />

  // Called while rendering, it returns the handler for the tap: give('No') sends nothing until the
  // button is pressed.
  const give = (request: TicketFeedbackRequest['request']) => () => {
    ServerEventTracker.trackTicketFeedback(ticketId, request)
    controller.send({ tId: ticketId, request })
  }
  return (
    <>
      <p className="regular-16">{question}</p>
      <div className="flex gap-16">
        <AnswerButton label={t('ds_hns_no', 'No')} picture={smileyNo} onTap={give('No')} />
        <AnswerButton label={t('ds_hns_yes', 'Yes')} picture={smileyYes} onTap={give('Yes')} />
      </div>
    </>
  )
}

type AnswerButtonProps = { label: string; picture: string; onTap: () => void }

const AnswerButton = ({ label, picture, onTap }: AnswerButtonProps) => (
  <AppButton
    label={label}
    leading={<img src={picture} alt="" className="size-24" />}
    onTap={onTap}
    className="regular-14 min-h-50 min-w-100 rounded-12 border border-edge bg-white px-12 text-ink"
  />
)

type ThanksProps = { answer: TicketFeedbackRequest['request']; thanks: string }

/**
 * After a Yes the thumb comes first and the text stays left-aligned beside it. After a No the text
 * is the first child, so first:text-center centres it. A support number in the thanks can be
 * tapped.
 */
function Thanks({ answer, thanks }: ThanksProps) {
  return (
    <div role="status" className="flex items-center gap-8">
      {answer === 'Yes' && <img src={thumbsUp} alt="" className="size-24" />}
      <PhoneLinkedText
        text={thanks}
        className="regular-16 text-left text-balance first:text-center"
      />
    </div>
  )
}
