// @vitest-environment jsdom
import { act } from 'preact/test-utils'
import { createRoot } from 'react-dom/client'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ModulePages } from '../toolkit/ModulePages'
import { Navigator, NavigatorContext, type OpenPage } from '../toolkit/navigator'
import { useRefreshing } from './useRefreshing'

let setForeground: (inForeground: boolean) => void
vi.mock('../platform/foreground', () => ({
  onForegroundChange(listener: typeof setForeground) {
    setForeground = listener
    return () => {}
  },
}))

beforeEach(() => {
  vi.useFakeTimers()
})
afterEach(() => vi.useRealTimers())

test('refreshes while the owner can see the page, and at once when he returns', () => {
  const refresh = vi.fn()
  const Page = () => {
    useRefreshing(refresh, 10_000)
    return null
  }
  const navigator = new Navigator(() => {})
  const root = createRoot(document.createElement('div'))
  act(() =>
    root.render(
      <NavigatorContext value={navigator}>
        <ModulePages first={{ view: <Page /> }} />
      </NavigatorContext>,
    ),
  )
  const refreshesAfter = (seconds: number, change = () => {}) => {
    refresh.mockClear()
    act(change)
    act(() => void vi.advanceTimersByTime(seconds * 1000))
    return refresh.mock.calls.length
  }
  let opened: OpenPage
  expect(refreshesAfter(35)).toBe(3)
  expect(refreshesAfter(35, () => setForeground(false))).toBe(0)
  expect(refreshesAfter(1, () => setForeground(true))).toBe(1)
  expect(refreshesAfter(35, () => (opened = navigator.push({ view: null })))).toBe(0)
  expect(refreshesAfter(1, () => opened.close())).toBe(1)
  expect(refreshesAfter(35, () => (opened = navigator.push({ view: null, sheet: true })))).toBe(3)
  act(() => root.unmount())
  expect(refreshesAfter(35)).toBe(0)
})
