import { type AnyMap, mapInText, NativeAppChannel } from './hostRequest'

const TranslationStore = new Map<string, AnyMap>()
let latestLoad = 0
let redraw = () => {}

/** For the one who draws the screens: texts may come after the first of them. */
export function onNewTexts(listener: () => void): void {
  redraw = listener
}

/** A text in the owner's language. The key's first part names the module that it belongs to. */
export function t(key: string, english: string): string {
  const text = TranslationStore.get(key.split('_', 1)[0]!)?.[key]
  return typeof text === 'string' ? text : english
}

/** Fetches the texts of the named modules; until then, and without the host, all is English. */
export async function loadTranslations(modules: string[] = ['com']): Promise<void> {
  const load = ++latestLoad
  const texts = await Promise.all(modules.map(fetchModuleTexts))
  if (load !== latestLoad) return // a later start has asked anew
  modules.forEach((module, i) => {
    TranslationStore.set(module, texts[i]!)
  })
  redraw()
}

async function fetchModuleTexts(module: string): Promise<AnyMap> {
  const request = { path: 'base.data.qvlangGetObject', at: module }
  const text = await NativeAppChannel.invoke('communication', request)
    .catch(() => NativeAppChannel.invoke('qvlangGetObject', module))
    .catch(() => '{}')
  return mapInText(text)
}

export const supportedLanguageCodes = ['hi', 'ta', 'te', 'mr', 'gu', 'bn', 'kn', 'en']

/** Tells the browser the page's language, for fonts and screen readers. */
export function setPageLanguage(code = ''): void {
  const language = code.slice(0, 2).toLowerCase()
  if (supportedLanguageCodes.includes(language)) document.documentElement.lang = language
}
