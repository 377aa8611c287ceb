import { type ShareOutcome, sharePicture, shareText } from '../../../platform/sharing'
import { launchContext } from '../../launchContext'

export const ShareHelper = {
  /** Opens the phone's share sheet. A picture always comes with the text that names the truck. */
  shareLink(
    link: string,
    { text = trackText(), picture }: { text?: string; picture?: Blob } = {},
  ): Promise<ShareOutcome> {
    if (picture) return sharePicture(picture, this.withLink(trackText(), link))
    return shareText(this.withLink(text, link))
  },

  withLink: (text: string, link: string) => `${text} ${link}`,
}

/** What goes before the link to the opened truck. */
export const trackText = () => `Click here to track ${launchContext().vNo ?? ''}`
