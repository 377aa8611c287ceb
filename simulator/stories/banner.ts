/** A banner as the maker's page service words it, with some of its stories. */
export const bannerOf = (count: number, type: string) => ({
  name: 'awareness',
  type,
  main: [
    {
      id: 'header',
      name: 'header_section',
      components: [
        {
          id: 'title',
          name: 'New for your fleet',
          style: { color: 'black', 'font-name': 'Caveat', 'font-size': '30', 'font-weight': '700' },
        },
        { id: 'subtitle', name: 'Try it today', style: { 'font-size': '22' } },
      ],
    },
    { id: 'stories', name: 'story_section', components: stories.slice(0, count).map(component) },
  ],
})

/**
 * What is left out here shapes the story: `component` makes an element for a caption, video or
 * button only where there is one.
 */
type Story = {
  /** Also the name of its picture. */
  id: string
  caption?: string
  /**
   * Also a key of `actions` in services.ts; a text without an entry there is answered with 404.
   */
  button?: string
  /**
   * A file name without its ending. staticContent.ts has films for "short_video" and
   * "upright_video"; a name it doesn't know gets the common film.
   */
  video?: string
}

/**
 * `bannerOf` cuts from the front, so the order decides what a small count shows: one gives just
 * the fuel sensor, three stops at the parking lock.
 */
const stories: Story[] = [
  { id: 'fuel_sensor', caption: 'Stop fuel theft', button: 'Get a fuel sensor' },
  { id: 'safety_score', caption: 'Safe drivers', video: 'upright_video' },
  { id: 'parking_lock', caption: 'Lock at night', button: 'Learn more' },
  { id: 'khata', caption: 'Your khata' },
  { id: 'sell_truck', button: 'Sell a truck', video: 'short_video' },
]

/**
 * A click on the story plays its video or, without one, opens the picture. Absent parts leave
 * `undefined` in the list, which the filter takes out: "khata" keeps two elements, its picture and
 * its caption.
 */
function component({ id, caption, button, video }: Story) {
  const picture = { type: 'image', route: contentAddress(`img/story/${id}.svg`) }
  return {
    id,
    name: id,
    onClickAction: video ? { type: 'video', route: contentAddress(`video/${video}.mp4`) } : picture,
    attribute: { seen: false },
    elements: [
      { id: `${id}_picture`, type: 'thumbnail', onClickAction: picture },
      caption && { id: `${id}_caption`, type: 'text', name: caption },
      video && { id: `${id}_play`, type: 'play_button' },
      button && { id: `${id}_button`, type: 'button', name: button },
    ].filter(element => element),
  }
}

/**
 * The part after `/static-content` must agree with `FOLDER` in pictures.ts, or the story pictures
 * miss their route.
 */
const contentAddress = (path: string) =>
  `${location.origin}/static-content/new_structure/operator/gps/${path}`
