/*
 * Shows the language in use and opens the sheet to change it, either by a tap or by itself for an
 * owner who has yet to choose. Both ways go by HelpModuleConfig.locale, which joinSession fills;
 * it is no React state, so a new language shows at the next render.
 */
import { ChevronDown, Languages } from 'lucide-react'
import { useEffect, useEffectEvent, useState } from 'react'
import { QvLocale } from '../../core/qvLocale'
import { useNavigator, useOnTop } from '../../toolkit/navigator'
import { useOpened } from '../../toolkit/useOpened'
import { showTransparentBottomSheet } from '../../widgets/showTransparentBottomSheet'
import { HelpHostBridge } from '../helpHostBridge'
import { HelpModuleConfig } from '../helpModuleConfig'
import { ServerEventTracker } from '../serverEventTracker'
import { type HelpLanguage, helpLanguages, LanguageSelectionSheet } from './LanguageSelectionSheet'

/** Names the language of the app, and offers the others. */
export function LanguageButton() {
  const navigator = useNavigator()
  const current = languageInUse()
  const choose = () => {
    ServerEventTracker.trackLanguageButton()
    showTransparentBottomSheet(navigator, <LanguageSelectionSheet current={current} />)
  }
  return (
    <button
      type="button"
      aria-label={`Language: ${QvLocale[current].name}`}
      className="regular-12 mr-12 flex min-h-44 items-center"
      onClick={choose}
    >
      <span className="flex min-h-28 items-center gap-6 rounded-6 border border-line px-8">
        <Languages size={14} />
        {QvLocale[current].shortName}
        <ChevronDown size={14} className="text-muted" />
      </span>
    </button>
  )
}

/**
 * A locale that the sheet doesn't offer counts as English.
 */
const languageInUse = (): HelpLanguage =>
  helpLanguages.find(language => QvLocale[language].code === HelpModuleConfig.locale) ?? 'english'

/** Offers the languages by itself to an owner who has yet to choose one, unless he is doing something else by then. */
export function useFirstLanguageChoice(): void {
  const navigator = useNavigator()
  const onTop = useOnTop()
  const [isDue, setDue] = useState(false)
  useOpened(() => {
    // Only English leaves the question open, as it is also the locale when the session names none.
    // A host that can't tell counts as a yes.
    if (HelpModuleConfig.locale === 'en') void HelpHostBridge.isLanguageOpen().then(setDue)
  })
  // Reads onTop as it is when the answer arrives, without making it a dependency. Otherwise the
  // sheet would pop up on a later return to the page; as it is, an offer that comes at a bad
  // moment is dropped.
  const offer = useEffectEvent(() => {
    if (onTop) showTransparentBottomSheet(navigator, <LanguageSelectionSheet />)
  })
  useEffect(() => {
    if (isDue) offer()
  }, [isDue])
}
