/*
 * Fills its container with a centred error picture and says that the video is unavailable.
 */
import errorIcon from '../assets/images/ic_error.svg'

export const VideoUnavailableNotice = () => (
  <div className="flex size-full flex-col items-center justify-center gap-16">
    <img src={errorIcon} alt="" className="size-48" />
    <p className="regular-16">वीडियो उपलब्ध नहीं है</p>
  </div>
)
