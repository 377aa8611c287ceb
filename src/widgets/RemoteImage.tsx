import { ImageOff } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { showPicture } from '../platform/imageCache/pictures'
import { useOpened } from '../toolkit/useOpened'

type RemoteImageProps = {
  address: string
  /** What the picture says to someone who can't see it; empty for mere decoration. */
  alt: string
  width?: number | string
  height?: number | string
  fit?: 'contain' | 'cover' | 'fill'
  /** Seen while the picture loads. Told which share of it has come, once that is known. */
  placeholder?: ReactNode | ((share?: number) => ReactNode)
  /** Seen when it can't be loaded. */
  error?: ReactNode
  className?: string
}

/** A picture from the network, which is kept on disk and so also shows offline. */
export function RemoteImage({ width, height, className = '', ...picture }: RemoteImageProps) {
  return (
    <span
      className={`inline-flex shrink-0 items-center justify-center overflow-hidden ${className}`}
      style={{ width, height }}
    >
      <Picture key={picture.address} {...picture} />
    </span>
  )
}

function Picture({ address, alt, fit = 'contain', placeholder, error }: RemoteImageProps) {
  const [source, setSource] = useState<string>()
  const [failed, setFailed] = useState(false)
  const [share, setShare] = useState<number>()
  useOpened(() => {
    const picture = showPicture(address, typeof placeholder === 'function' ? setShare : undefined)
    picture.source.then(setSource, () => setFailed(true))
    return picture.release
  })
  if (failed) return error
  if (!source) return typeof placeholder === 'function' ? placeholder(share) : placeholder
  return (
    <img
      src={source}
      alt={alt}
      className="size-full"
      style={{ objectFit: fit }}
      onError={() => setFailed(true)}
    />
  )
}

/** In the place of a picture that the owner misses when it can't be loaded. */
export function BrokenPicture() {
  return <ImageOff role="img" aria-label="Picture not available" className="size-32 text-faint" />
}
