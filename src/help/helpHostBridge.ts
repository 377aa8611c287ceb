import { type AnyMap, HostRequest, readMap } from '../core/hostRequest'
import type { QvLocale } from '../core/qvLocale'

const readNothing = () => undefined
const HelpRedirectRequest = new HostRequest(
  'app.redirect.helpSectionStartActivity',
  readNothing,
  undefined,
)
const LocaleChangeRequest = new HostRequest('app.redirect.changeLocale', readNothing, undefined)
const AppServiceDataRequest = new HostRequest<AnyMap>('base.data.getAppServiceData', readMap, {})
const FirstTimeLangSelectionRequest = new HostRequest<boolean | null>(
  'base.data.getFirstTimeLangSelection',
  answer => (typeof answer === 'boolean' ? answer : undefined),
  null,
)

/** What the help pages ask of the host. None of it fails for the caller. */
export const HelpHostBridge = {
  /** Opens a screen of the host, which tells later whether the owner has done there what it asks. */
  startHelpActivity: (activity: AnyMap | null) => HelpRedirectRequest.sendVoid(activity),

  openChatFlow: (about: AnyMap | null = null) =>
    HelpHostBridge.startHelpActivity({ at: 'OPEN_CHAT_FLOW', ad: about }),

  openTagTransferOtpFlow: (escId: number | null) =>
    HelpHostBridge.startHelpActivity({ at: 'OPEN_FTAG_TAG_TO_TAG_TRANSFER_OTP_FLOW', escId }),

  requestLocaleChange: ({ code, name }: (typeof QvLocale)[keyof typeof QvLocale]) =>
    LocaleChangeRequest.sendVoid({ localCode: code, localName: name }),

  /** Whether the owner has yet to choose a language. A host that can't tell says so. */
  async isLanguageOpen(): Promise<boolean> {
    return (await FirstTimeLangSelectionRequest.send()) !== false
  },

  /** Whether support answers in the chat; otherwise it's called. */
  async isSupportByChat(): Promise<boolean> {
    const { vCB, ihcb } = await AppServiceDataRequest.send()
    return vCB === true || ihcb === true
  },
}
