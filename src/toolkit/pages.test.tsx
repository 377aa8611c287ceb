// @vitest-environment jsdom

import { createRoot } from 'react-dom/client'
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { act } from './act'
import { lateScreen } from './lateScreen'
import { ModulePages } from './ModulePages'
import { ModuleHost } from './moduleHost'
import {
  Navigator,
  NavigatorContext,
  type PageOpener,
  useBackKey,
  useNavigator,
  useOnTop,
} from './navigator'
import { Provide, useHolder, useHolderListener, useHolderState } from './scope'
import { StateHolder } from './stateHolder'
import { useOpened } from './useOpened'

class Counter extends StateHolder<'count', number> {
  static made = 0
  static open = 0
  constructor() {
    super(0)
    Counter.made++
    Counter.open++
  }
  protected onEvent() {
    this.emit(this.state + 1)
  }
  override close() {
    super.close()
    Counter.open--
  }
}

let root: ReturnType<typeof createRoot>
let navigator: Navigator
const leave = vi.fn()

beforeEach(() => {
  Counter.made = Counter.open = 0
  leave.mockClear()
  navigator = new Navigator(leave)
  root = createRoot(document.body.appendChild(document.createElement('div')))
})
afterEach(() => act(() => root.unmount()))

const open = (view: React.ReactNode) =>
  act(async () =>
    root.render(
      <NavigatorContext value={navigator}>
        <Provide holders={[[Counter, () => new Counter()]]}>
          <ModulePages first={{ view }} />
        </Provide>
      </NavigatorContext>,
    ),
  )

describe('holders', () => {
  test('are made at the first look-up, shared with opened pages, and closed once with their scope', async () => {
    let opener!: PageOpener
    function First() {
      opener = useNavigator()
      return null
    }
    const found: Counter[] = []
    function Second() {
      found.push(useHolder(Counter))
      return null
    }
    await open(<First />)
    expect(Counter.made).toBe(0)
    await act(async () => void opener.push({ view: <Second /> }))
    await act(async () => void opener.push({ view: <Second /> }))
    expect(new Set(found).size).toBe(1)
    expect([Counter.made, Counter.open]).toEqual([1, 1])
    await act(() => root.render(null))
    expect([Counter.made, Counter.open]).toEqual([1, 0])
  })

  test('draw a state that came before the screen; listeners hear all later ones', async () => {
    const heard: number[] = []
    const drawn: number[] = []
    let holder!: Counter
    function Screen() {
      holder = useHolder(Counter)
      drawn.push(useHolderState(holder, next => next % 2 === 0))
      useHolderListener(holder, state => heard.push(state))
      return null
    }
    function Early() {
      const counter = useHolder(Counter)
      useOpened(() => counter.add('count'))
      return <Screen />
    }
    await open(<Early />)
    await act(async () => {
      for (let i = 0; i < 3; i++) holder.add('count')
    })
    expect(heard).toEqual([1, 2, 3, 4])
    expect(drawn.at(-1)).toBe(4)
  })
})

describe('pages', () => {
  test('complete their result however they close, and only once', async () => {
    await open(null)
    const sheet = { view: null, sheet: true }
    const [picked, dismissed] = await act(async () => {
      return [navigator.push<string>(sheet), navigator.push<string>(sheet)] as const
    })
    await act(async () => {
      navigator.back()
      dismissed.close('late')
      picked.close('yes')
      picked.close('no')
    })
    expect(await Promise.all([picked.result, dismissed.result])).toEqual(['yes', undefined])
    expect(navigator.pages).toHaveLength(1)
    expect(leave).not.toHaveBeenCalled()
  })

  test('leave the module with the last one, also by the back key', async () => {
    await open(null)
    await act(async () => navigator.back())
    expect(leave).toHaveBeenCalledTimes(1)
  })

  test('can take the back key, and know when they are covered', async () => {
    const onBack = vi.fn()
    const onTop: boolean[] = []
    function Guarded() {
      useBackKey(onBack)
      onTop.push(useOnTop())
      return null
    }
    await open(<Guarded />)
    await act(async () => navigator.back())
    expect(onBack).toHaveBeenCalledTimes(1)
    expect(navigator.pages).toHaveLength(1)
    await act(async () => void navigator.push({ view: null }))
    expect(onTop.at(-1)).toBe(false)
  })

  test('take the place of another, unless the owner has left that meanwhile', async () => {
    await open(null)
    const form = await act(async () => navigator.push({ view: 'form' }))
    const dialog = await act(async () => navigator.push({ view: 'dialog', sheet: true }))
    const saved = await act(async () => form.replace({ view: 'saved' }))
    expect(navigator.pages.slice(1)).toEqual([saved, dialog])
    expect(await form.result).toBeUndefined()
    await act(async () => saved.close())
    await act(async () => void saved.replace({ view: 'out of nowhere' }))
    expect(navigator.pages.slice(1)).toEqual([dialog])
  })

  test('leave the back key to a loader, although their screen takes it too', async () => {
    const [onLoader, onScreen] = [vi.fn(), vi.fn()]
    function Loader() {
      useBackKey(onLoader, 'loader')
      return null
    }
    function Screen() {
      useBackKey(onScreen)
      return <Loader />
    }
    await open(<Screen />)
    await act(async () => navigator.back())
    expect([onLoader.mock.calls.length, onScreen.mock.calls.length]).toEqual([1, 0])
  })

  test('give the focus back to what opened them, or to their page once that has gone', async () => {
    let counter!: Counter
    function Opener() {
      counter = useHolder(Counter)
      return useHolderState(counter) === 0 && <button type="button">Delete</button>
    }
    const Screen = () => <Opener />
    await open(<Screen />)
    const button = document.querySelector('button')!
    const closeSheet = async (alsoDo = () => {}) => {
      button.focus()
      const sheet = await act(async () => navigator.push({ view: null, sheet: true }))
      expect(document.activeElement).not.toBe(button)
      await act(async () => {
        sheet.close()
        alsoDo()
      })
    }
    const page = button.parentElement
    await closeSheet()
    expect(document.activeElement).toBe(button)
    await closeSheet(() => counter.add('count'))
    expect(document.activeElement).toBe(page)
  })

  test('that fail to draw show a way back', async () => {
    vi.spyOn(globalThis, 'reportError').mockImplementation(() => {})
    vi.spyOn(console, 'error').mockImplementation(() => {})
    function Broken(): never {
      throw new Error('broken')
    }
    await open(<Broken />)
    expect(document.body.textContent).toContain('Some error occurred!')
    await act(async () => document.querySelector('button')!.click())
    expect(leave).toHaveBeenCalledTimes(1)
  })
})

test('a module that another one replaced can no longer leave to the host', async () => {
  const element = document.createElement('div')
  const host = new ModuleHost(element, { leave, waiting: null, failed: () => null })
  const starts: Navigator[] = []
  const start = (view: string) => async (pages: Navigator) => {
    starts.push(pages)
    return <ModulePages first={{ view }} />
  }
  await act(() => host.open(start('first')))
  const [first] = starts
  const page = first!.pages[0]!
  await act(() => host.open(start('second')))
  expect(first!.closed.aborted).toBe(true)
  expect(await page.result).toBeUndefined() // who waits for the page learns that it has gone
  page.close()
  first!.push({ view: null }).close()
  expect(leave).not.toHaveBeenCalled()
  expect(element.textContent).toBe('second')
  await act(async () => host.back())
  expect(leave).toHaveBeenCalledTimes(1)
  expect(element.textContent).toBe('')
})

test('what belongs to an opening runs once, however often it is drawn', async () => {
  const opened = vi.fn()
  const closed = vi.fn()
  function Screen() {
    useOpened(() => {
      opened()
      return closed
    })
    return null
  }
  await open(<Screen />)
  await open(<Screen />)
  expect([opened.mock.calls.length, closed.mock.calls.length]).toEqual([1, 0])
  await act(() => root.render(null))
  expect([opened.mock.calls.length, closed.mock.calls.length]).toEqual([1, 1])
})

test('a late screen can be tried again when its script does not come', async () => {
  const load = vi.fn(
    async () =>
      ({ id }: { id: number }) =>
        `party ${id}`,
  )
  load.mockRejectedValueOnce(new Error('offline'))
  const Party = lateScreen(load)
  const element = document.createElement('div')
  const failed = (retry: () => void) => (
    <button type="button" onClick={retry}>
      Retry
    </button>
  )
  const host = new ModuleHost(element, { leave, waiting: 'loading', failed })
  await act(() => host.open(async () => <ModulePages first={{ view: <Party id={7} /> }} />))
  expect(element.textContent).toBe('Retry')
  await act(async () => element.querySelector('button')!.click())
  expect(element.textContent).toBe('party 7')
  await act(() => host.open(async () => <ModulePages first={{ view: <Party id={8} /> }} />))
  expect(element.textContent).toBe('party 8')
  expect(load).toHaveBeenCalledTimes(2)
  await act(async () => host.close())
})
