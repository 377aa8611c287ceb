// @vitest-environment jsdom
import { act } from 'preact/test-utils'
import { type ReactNode, useState } from 'react'
import { expect, test, vi } from 'vitest'
import { ModulePages } from '../toolkit/ModulePages'
import { ModuleHost } from '../toolkit/moduleHost'
import { Provide } from '../toolkit/scope'
import { NativeAppChannel } from './hostRequest'
import { loadTranslations, onNewTexts, t } from './languages'

let openings = 0
const Yes = () => <p>{t('ds_yes', 'Yes')}</p>
function Screen({ title }: { title: ReactNode }) {
  const [opened] = useState(() => ++openings)
  return (
    <>
      {title}
      <p>{opened}</p>
    </>
  )
}

test('texts that come late redraw the open pages, which keep their state', async () => {
  let answer!: (texts: string) => void
  vi.spyOn(NativeAppChannel, 'invoke').mockReturnValue(new Promise(resolve => (answer = resolve)))
  const element = document.createElement('div')
  const host = new ModuleHost(element, { leave() {}, waiting: null, failed: () => null })
  onNewTexts(() => host.redraw())
  const view = (
    <Provide holders={[]}>
      <Screen title={<Yes />} />
      <section>
        <Yes />
      </section>
    </Provide>
  )
  await act(() => host.open(async () => <ModulePages first={{ view }} />))
  const text = () => [...element.querySelectorAll('p')].map(({ textContent }) => textContent)
  const [, opened] = text()
  expect(text()).toEqual(['Yes', opened, 'Yes'])
  await act(async () => {
    const loaded = loadTranslations(['ds'])
    answer('{"ds_yes":"हाँ"}')
    await loaded
  })
  expect(text()).toEqual(['हाँ', opened, 'हाँ'])
})
