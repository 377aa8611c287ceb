/*
 * Offers the languages as tiles in a bottom sheet and applies the one chosen. A tap on a tile
 * changes only the sheet's own state, which the title and the button's label follow at once in
 * that language. The button then closes the sheet and works in a fixed order: the host changes its
 * locale, the session is joined again to learn it, and the help pages are refreshed.
 */
import { useState } from 'react'
import { loadTranslations } from '../../core/languages'
import { QvLocale } from '../../core/qvLocale'
import { usePage } from '../../toolkit/navigator'
import { useOpened } from '../../toolkit/useOpened'
import { RadioGroup, RadioRow } from '../../widgets/choiceRows'
import { HelpHostBridge } from '../helpHostBridge'
import { joinSession } from '../helpSession'
import { PrimaryActionButton } from '../PrimaryActionButton'
import { ServerEventTracker } from '../serverEventTracker'
import { useRefreshHelp } from '../useRefreshHelp'

/** As each language writes itself. */
const options = {
  hindi: { letter: 'अ', name: 'हिंदी', badge: '#e7f4e8', ink: '#5e8c62' },
  bengali: { letter: 'অ', name: 'বাংলা', badge: '#ffebd9', ink: '#95785e' },
  gujarati: { letter: 'અ', name: 'ગુજરાતી', badge: '#f6e5fe', ink: '#946ba7' },
  telugu: { letter: 'అ', name: 'తెలుగు', badge: '#fdf3da', ink: '#9d8f6a' },
  kannada: { letter: 'ಅ', name: 'ಕನ್ನಡ', badge: '#e0f7ff', ink: '#5f90a0' },
  english: { letter: 'A', name: 'English', badge: '#e6f0ff', ink: '#5c7aa8' },
  marathi: { letter: 'अ', name: 'मराठी', badge: '#ffe0f1', ink: '#9d6584' },
  tamil: { letter: 'அ', name: 'தமிழ்', badge: '#e0fafa', ink: '#568686' },
}
export type HelpLanguage = keyof typeof options
/**
 * Follows the order in which options are written, Hindi first and Tamil last. The same keys look
 * up QvLocale, so a new language needs an entry in both.
 */
export const helpLanguages = Object.keys(options) as HelpLanguage[]

/** Without a current language none is chosen in advance. */
export function LanguageSelectionSheet({ current }: { current?: HelpLanguage }) {
  const page = usePage()
  const refresh = useRefreshHelp()
  // The current language only sets the first choice; after that the taps decide.
  const [selected, select] = useState(current)
  useOpened(ServerEventTracker.trackLanguagePopupView)

  async function submit() {
    // Never undefined here, because the button is disabled until a tile is chosen.
    const language = QvLocale[selected!]
    ServerEventTracker.trackLanguageSubmit(language.code)
    // Closes first, so the sheet doesn't linger while the host answers. The steps below run on
    // without it, with the refresh taken while rendering.
    page.close()
    await HelpHostBridge.requestLocaleChange(language)
    // Has to follow the host's change, or the old locale and language would be read again.
    await joinSession()
    // Not waited for, so the refresh starts even if the texts are slow.
    void loadTranslations(['ds'])
    refresh()
  }

  // When height is short only the tiles scroll, while the title and the button stay in view. The
  // negative side margin cancels the group's padding, so the tiles line up with the title and
  // their shadows still get some room.
  return (
    <div className="flex min-h-0 flex-col rounded-t-12 bg-white px-16 pt-16 pb-[max(18px,env(safe-area-inset-bottom))]">
      <h2 className="regular-20 mb-16">
        {selected ? QvLocale[selected].title : 'Select language'}
      </h2>
      <RadioGroup
        label="Language"
        className="-mx-8 flex flex-wrap gap-x-8 gap-y-16 overflow-y-auto p-8"
      >
        {helpLanguages.map(language => (
          <LanguageOptionTile
            key={language}
            language={language}
            chosen={language === selected}
            onChoose={() => select(language)}
          />
        ))}
      </RadioGroup>
      <div className="mt-24">
        <PrimaryActionButton
          label={selected ? QvLocale[selected].button : 'Select'}
          disabled={!selected}
          onTap={submit}
        />
      </div>
    </div>
  )
}

type LanguageOptionTileProps = { language: HelpLanguage; chosen: boolean; onChoose: () => void }

/**
 * Two tiles share a row: each starts at half the width less 4px, its part of the gap between them.
 * A name too long for that widens its tile instead of breaking. The lang attribute lets the
 * browser pick the voice and font for each script.
 */
function LanguageOptionTile({ language, chosen, onChoose }: LanguageOptionTileProps) {
  const { letter, name, badge, ink } = options[language]
  return (
    <RadioRow
      chosen={chosen}
      onChoose={onChoose}
      className={`min-w-fit grow basis-[calc(50%-4px)] flex-row-reverse gap-4 rounded-12 border px-8 shadow-[0_0_40px_#0000000f] ${chosen ? 'border-brand' : 'border-transparent'}`}
    >
      <span className="flex items-center gap-10">
        <span
          className="bold-16 flex size-32 shrink-0 items-center justify-center rounded-6"
          style={{ background: badge, color: ink }}
        >
          {letter}
        </span>
        <span
          className={chosen ? 'semiBold-16 text-brand' : 'regular-16'}
          lang={QvLocale[language].code}
        >
          {name}
        </span>
      </span>
    </RadioRow>
  )
}
