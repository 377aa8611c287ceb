export type LocationShareRequest = {
  vNo: string
  /** How long, or until when, the link works. */
  time: number
  shareItinerary: boolean
  shareDriver: boolean
}
