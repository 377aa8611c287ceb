import type { Choices, HostSide } from '../moduleHost'

export const choices = {} satisfies Choices

export const hostSide: HostSide = {
  requests: {
    'base.data.getHelpSectionData': () => ({ flowType: 'NEW_FLOW' }),
    'base.data.getAppServiceData': () => ({ vCB: false, ihcb: false }),
    'base.data.getFirstTimeLangSelection': () => false,
    'app.redirect.helpSectionStartActivity': (host, action) =>
      host.openNativeScreen(action?.at ?? 'Help'),
  },
}
