import * as z from 'zod/mini'
import { orElse } from '../../core/rest/kinds'

/** Which videos a seller may add. */
export const VideoMediaConfig = z.object({
  min_length_seconds: orElse(z.int(), 10),
  max_length_seconds: orElse(z.int(), 300),
  max_size_bytes: orElse(z.int(), 50_000_000),
  allowed_resolutions: z.array(z.unknown()),
  seller_enable: orElse(z.boolean(), false),
  buyer_enable: orElse(z.boolean(), false),
})
export type VideoMediaConfig = z.infer<typeof VideoMediaConfig>

export const VideoMediaConfigResponse = z.object({
  data: z.object({ video_config: VideoMediaConfig }),
})

export const defaultMediaConfig = VideoMediaConfig.parse({ allowed_resolutions: [] })

const MB = 1024 ** 2
const GB = 1024 ** 3

/** The greatest size in words, such as "47 MB". */
export const sizeText = ({ max_size_bytes: bytes }: VideoMediaConfig) =>
  bytes < GB ? `${Math.floor(bytes / MB)} MB` : `${Math.floor(bytes / GB)} GB`
