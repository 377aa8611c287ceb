import * as z from 'zod/mini'
import { flag, list, nested, page, text, whole } from '../../core/rest/kinds'

export const TicketActionData = z.object({
  btn_txt: text,
  mobile_number: text,
  docUploadEntityType: text,
  altDocFlow: text,
  entityType: text,
  entityId: list(z.string()),
  orderId: text,
  amtInPaisa: whole,
  isDisabled: flag,
  showButtonOnPopUp: flag,
})
export type TicketActionData = z.infer<typeof TicketActionData>

export const TicketAction = z.object({
  /** "doc_upload", "call_to", "call_installer", "generate_otp" … */
  at: text,
  ad: nested(TicketActionData),
})
export type TicketAction = z.infer<typeof TicketAction>

export const TicketRecord = z.object({
  vNum: text,
  vId: whole,
  issue: text,
  status: text,
  escId: whole,
  tId: text,
  tat: text,
  tat_head: text,
  tat_value: text,
  /** Asks the owner for feedback. */
  reviewTxt: text,
  remarks: text,
  imgUrl: text,
  sType: text,
  statusEnum: text,
  am: nested(TicketAction),
  title: text,
  subTitle: text,
})
export type TicketRecord = z.infer<typeof TicketRecord>

export const TicketPage = page(TicketRecord)
export type TicketPage = z.infer<typeof TicketPage>

export type TicketListQuery = {
  /** Counts from 0. */
  pageNo: number
  service: 'ALL' | 'FASTAG' | 'GPS'
  /** A vehicle number or ticket id; empty for no search. */
  searchText: string
}

export type TicketFeedbackRequest = { tId: string; request: 'Yes' | 'No' }

export const TicketFeedbackBody = z.object({ feedbackTxt: z.string() })
export type TicketFeedbackBody = z.infer<typeof TicketFeedbackBody>
