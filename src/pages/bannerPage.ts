import * as z from 'zod/mini'
import type {
  ComponentTypeEnum,
  MediaTypeEnum,
  SectionEnum,
  TextColorEnum,
  ViewTypeEnum,
} from '../core/enums'
import { flag, list, nested, text } from '../core/rest/kinds'

/** A text of the server as one of our kinds. */
const kindOf = <Kind>(kinds: Record<string, Kind>, otherwise: Kind) =>
  z.pipe(
    text,
    z.transform(word => (word !== null && Object.hasOwn(kinds, word) ? kinds[word]! : otherwise)),
  )

const ClickAction = z.object({
  type: kindOf<MediaTypeEnum>({ video: 'video' }, 'image'),
  /** Where a story's picture or video lies. */
  route: text,
})

const BannerComponentStyle = z.object({
  color: kindOf<TextColorEnum | null>({ white: 'white', black: 'black' }, null),
  'font-name': text,
  /** A number. */
  'font-size': text,
  'font-weight': z.pipe(
    text,
    z.transform(weight => (/^[1-9]00$/.test(weight ?? '') ? Number(weight) : null)),
  ),
})

const ComponentElement = z.object({
  id: text,
  /** The words of a caption or a button. The service knows by a button's where it leads. */
  name: text,
  type: kindOf<ComponentTypeEnum>(
    { thumbnail: 'thumbnail', button: 'button', play_button: 'playButton', text: 'text' },
    'other',
  ),
  style: nested(z.object({ color: text, 'font-name': text })),
  onClickAction: nested(ClickAction),
})

/** A story, or a line above the stories. */
const PageComponent = z.object({
  id: text,
  name: text,
  style: nested(BannerComponentStyle),
  onClickAction: nested(ClickAction),
  attribute: nested(z.object({ seen: flag })),
  elements: list(ComponentElement),
})
export type PageComponent = z.infer<typeof PageComponent>

const ComponentGroup = z.object({
  id: text,
  name: kindOf<SectionEnum>({ story_section: 'storySection' }, 'headerSection'),
  components: list(PageComponent),
})

/** The banner as the host hands it over. */
export const BannerPage = z.object({
  name: text,
  type: kindOf<ViewTypeEnum>({ small_view: 'smallView' }, 'fullView'),
  main: list(ComponentGroup),
})
export type BannerPage = z.infer<typeof BannerPage>

/** The words, picture or button of a story; none where it has none. */
export const elementOf = ({ elements }: PageComponent, type: ComponentTypeEnum) =>
  elements.find(element => element.type === type)
