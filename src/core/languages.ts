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

/** The languages that a picker offers, in its order. */
export const QvLocale = {
  hindi: { code: 'hi', name: 'Hindi', shortName: 'Hin', title: 'भाषा चुने', button: 'आगे बढे' },
  gujarati: {
    code: 'gu',
    name: 'Gujarati',
    shortName: 'Guj',
    title: 'ભાષા પસંદ કરો',
    button: 'સબમિટ',
  },
  kannada: {
    code: 'kn',
    name: 'Kannada',
    shortName: 'Kan',
    title: 'ಭಾಷೆಯನ್ನು ಆಯ್ಕೆಮಾಡಿ',
    button: 'ಸಲ್ಲಿಸು',
  },
  marathi: { code: 'mr', name: 'Marathi', shortName: 'Mar', title: 'भाषा निवडा', button: 'सबमिट' },
  bengali: {
    code: 'bn',
    name: 'Bengali',
    shortName: 'Ben',
    title: 'ভাষা নির্বাচন কর',
    button: 'সামনে যাও',
  },
  tamil: {
    code: 'ta',
    name: 'Tamil',
    shortName: 'Tam',
    title: 'மொழியை தேர்ந்தெடுங்கள்',
    button: 'முன்னோக்கி நகர்த்தவும்',
  },
  telugu: {
    code: 'te',
    name: 'Telugu',
    shortName: 'Tel',
    title: 'భాషను ఎంచుకోండి',
    button: 'ముందుకు పదండి',
  },
  english: {
    code: 'en',
    name: 'English',
    shortName: 'Eng',
    title: 'Select language',
    button: 'Submit',
  },
  na: { code: 'na', name: 'NA', shortName: '   ', title: '', button: '' },
} as const

export const supportedLanguageCodes = ['hi', 'ta', 'te', 'mr', 'gu', 'bn', 'kn', 'en']

/** Tells the browser the page's language, for fonts and screen readers. */
export function setPageLanguage(code = ''): void {
  const language = code.slice(0, 2).toLowerCase()
  if (supportedLanguageCodes.includes(language)) document.documentElement.lang = language
}
