import type { StyleSpecification } from 'maplibre-gl'
import { mapSettings } from './mapSettings'
import { satelliteStyle } from './satelliteStyle'

const TIME_LIMIT_MS = 20_000

/** An address of a style, or the style itself. */
export type BaseStyle = string | StyleSpecification

export const baseStyles: Record<'normal' | 'hybrid', BaseStyle> = {
  normal: mapSettings.style,
  hybrid: mapSettings.satelliteStyle || satelliteStyle,
}

const styles = new Map<string, Promise<StyleSpecification>>()

/** Each style loads once, and may begin to before there is a map. After a failure the next call tries again. */
export async function loadStyle(style: BaseStyle): Promise<StyleSpecification> {
  if (typeof style !== 'string') return style
  const loading = styles.get(style) ?? fetchStyle(style)
  styles.set(style, loading)
  loading.catch(() => styles.delete(style))
  return loading
}

async function fetchStyle(address: string): Promise<StyleSpecification> {
  const answer = await fetch(address, { signal: AbortSignal.timeout(TIME_LIMIT_MS) })
  if (!answer.ok) throw new Error(`The map's style answered ${answer.status}`)
  return answer.json()
}
