// @vitest-environment jsdom

import { createRoot } from 'react-dom/client'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { act } from './act'
import { ModulePages } from './ModulePages'
import { Navigator, NavigatorContext } from './navigator'
import { routeTable, useRoutes } from './routes'

type Screens = { parties: undefined; party: { id: number }; settle: { id: number } }

let routes: ReturnType<typeof useRoutes<Screens>>
function Screen({ name }: { name: string }) {
  routes = useRoutes<Screens>('khata/')
  return <p>{name}</p>
}
const table = routeTable<Screens>(
  {
    parties: () => <Screen name="parties" />,
    party: ({ id }) => <Screen name={`party ${id}`} />,
    settle: ({ id }) => ({ view: <Screen name={`settle ${id}`} />, enter: 'bottom' }),
  },
  () => ({ view: 'no such page' }),
  'khata/',
)

const leave = vi.fn()
let navigator: Navigator
let root: ReturnType<typeof createRoot>
/** Movements that the test lets end. */
let moving: (() => void)[] | undefined

beforeEach(async () => {
  vi.spyOn(Element.prototype, 'animate').mockImplementation(() => {
    const movement = { onfinish: null as null | (() => void) }
    const end = () => movement.onfinish?.()
    if (moving) moving.push(end)
    else queueMicrotask(end)
    return movement as unknown as Animation
  })
  moving = undefined
  navigator = new Navigator(leave)
  root = createRoot(document.body.appendChild(document.createElement('div')))
  await act(() =>
    root.render(
      <NavigatorContext value={navigator}>
        <ModulePages first={table('khata/parties')} routes={table} />
      </NavigatorContext>,
    ),
  )
})
afterEach(() => act(() => root.unmount()))

const drawn = () => [...document.querySelectorAll('p')].map(({ textContent }) => textContent)

test('screens open each other by name, and go back to one that is open', async () => {
  const party = await act(async () => routes.open('party', { id: 7 }))
  await act(async () => routes.open('settle', { id: 7 }))
  expect(drawn()).toEqual(['parties', 'party 7', 'settle 7'])
  await act(async () => expect(routes.backTo('parties')).toBe(true))
  expect(drawn()).toEqual(['parties'])
  expect(await party.result).toBeUndefined()
  await act(async () => expect(routes.backTo('party')).toBe(false))
  expect(table('khata/elsewhere').view).toBe('no such page')
  expect(table('toString').view).toBe('no such page')
  expect(leave).not.toHaveBeenCalled()
})

test('a page that opens alone closes all others, and the module stays', async () => {
  await act(async () => routes.open('party', { id: 7 }))
  await act(async () => routes.openAlone('settle', { id: 8 }))
  expect(drawn()).toEqual(['settle 8'])
  expect(leave).not.toHaveBeenCalled()
  await act(async () => navigator.back())
  expect(leave).toHaveBeenCalledTimes(1)
})

test('pages can be replaced and closed while they still slide', async () => {
  moving = []
  await act(async () => routes.open('party', { id: 1 }))
  await act(async () => routes.replace('party', { id: 2 }))
  await act(async () => routes.replace('settle', { id: 3 }))
  expect(navigator.pages.map(({ route }) => route.name)).toEqual(['khata/parties', 'khata/settle'])
  expect(drawn().at(-1)).toBe('settle 3')
  await act(async () => navigator.back())
  expect(navigator.pages).toHaveLength(1)
  await act(async () => {
    for (const end of moving!) end()
  })
  expect(drawn()).toEqual(['parties'])
})
