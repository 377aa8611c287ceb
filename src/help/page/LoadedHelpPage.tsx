/*
 * Draws the header and sections of a loaded page and puts the scroll position back where it was.
 * The position lives in the place ref of HelpPageScreen, which outlasts this component: it is read
 * on mounting and written on unmounting. The page's own event is tracked on opening.
 */
import { type RefObject, useLayoutEffect, useRef } from 'react'
import { useOpened } from '../../toolkit/useOpened'
import { AppBar } from '../../widgets/AppBar'
import { PageFrame } from '../../widgets/PageFrame'
import type { ComponentGroup, ServerPage } from '../api/helpPage'
import { findElement } from './elements'
import { HelpSection, SectionComponents } from './HelpSection'
import { trackPageEvent } from './trackPageEvent'

type LoadedHelpPageProps = {
  page: ServerPage
  /** How far down the owner was before the page loaded anew. */
  place: RefObject<number>
}

export function LoadedHelpPage({ page: { header, main, event }, place }: LoadedHelpPageProps) {
  const content = useRef<HTMLDivElement>(null)
  useOpened(() => trackPageEvent(event))
  // A layout effect sets the position before the browser paints, so no jump shows. Its cleanup
  // also runs while the scroller is still in the document; once detached, it would report 0.
  useLayoutEffect(() => {
    // The content div must stay a direct child of the element that PageFrame scrolls.
    const scroller = content.current!.parentElement!
    scroller.scrollTop = place.current
    return () => {
      place.current = scroller.scrollTop
    }
  }, [place])
  return (
    <PageFrame className="bg-page" appBar={header && <HelpPageHeader header={header} />}>
      <div ref={content} className="pb-24">
        {main.map((section, i) => (
          <HelpSection key={String(i)} section={section} />
        ))}
      </div>
    </PageFrame>
  )
}

/** The server decides whether there is an arrow back. */
function HelpPageHeader({ header }: { header: ComponentGroup }) {
  const title = <SectionComponents section={header} />
  if (header.components.some(component => findElement(component, 'icons')))
    return <AppBar title={title} className="border-b border-edge bg-white" />
  return (
    <header className="flex min-h-56 shrink-0 items-center border-b border-edge bg-white px-16">
      <h1>{title}</h1>
    </header>
  )
}
