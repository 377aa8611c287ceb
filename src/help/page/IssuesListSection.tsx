/*
 * Shows common questions as an accordion, where the list alone holds which one is open, by index.
 * A Question is told whether it is open and reports taps through onToggle. Its answer can end in a
 * button that tracks its event and then runs its action by way of useHelpAction.
 */
import { ChevronDown } from 'lucide-react'
import { useId, useState } from 'react'
import { AppButton } from '../../widgets/AppButton'
import type { ComponentGroup, PageComponent } from '../api/helpPage'
import { ButtonContent, ElementText, findElement } from './elements'
import { trackPageEvent } from './trackPageEvent'
import { useHelpAction } from './useHelpAction'

/** Common questions. One answer is open at a time. */
export function IssuesListSection({ section }: { section: ComponentGroup }) {
  const [open, setOpen] = useState<number>()
  // The open index counts in this filtered list, not in section.components: of three components
  // where the second has no elements, the third is question 1. Tapping it sets open to 1, and
  // tapping it again sets undefined, which equals no index.
  const questions = section.components.filter(({ elements }) => elements.length > 0)
  return (
    <div className="m-16 divide-y divide-edge rounded-12 border border-edge bg-white">
      {questions.map((question, i) => (
        <Question
          key={String(i)}
          question={question}
          isOpen={i === open}
          onToggle={() => setOpen(i === open ? undefined : i)}
        />
      ))}
    </div>
  )
}

type QuestionProps = { question: PageComponent; isOpen: boolean; onToggle: () => void }

function Question({ question, isOpen, onToggle }: QuestionProps) {
  const run = useHelpAction()
  // The answer stays in the document while hidden, so aria-controls points at an existing element
  // either way.
  const answerId = useId()
  // This is the label of the button, not the answer, which comes from list_item_subtitle. Without
  // a name no button is drawn.
  const text = findElement(question, 'text')
  const act = () => {
    trackPageEvent(text?.event)
    run(text?.onClickAction)
  }
  return (
    <div>
      <button
        type="button"
        aria-expanded={isOpen}
        aria-controls={answerId}
        className="flex min-h-56 w-full items-center justify-between gap-12 px-16 py-8 text-left"
        onClick={onToggle}
      >
        <ElementText element={findElement(question, 'list_item_title')} />
        <ChevronDown
          size={20}
          className={`shrink-0 text-muted transition-transform ${isOpen ? 'rotate-180' : ''}`}
        />
      </button>
      <div id={answerId} hidden={!isOpen} className="px-16 pb-16">
        <ElementText element={findElement(question, 'list_item_subtitle')} />
        {text?.name && (
          <AppButton onTap={act} className="mt-8 min-h-44 gap-8 bg-brand px-16 py-4">
            <ButtonContent icon={findElement(question, 'icon')} text={text} />
          </AppButton>
        )}
      </div>
    </div>
  )
}
