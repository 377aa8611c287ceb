import { describe, expect, test, vi } from 'vitest'
import { StateHolder } from './stateHolder'

type Event = number | Promise<number>

class Echo extends StateHolder<Event, number> {
  constructor(private readonly byParity = false) {
    super(0)
  }
  protected async onEvent(event: Event) {
    this.emit(await event)
  }
  protected override isSame(next: number, current: number) {
    return this.byParity ? next % 2 === current % 2 : next === current
  }
}

const settled = () => new Promise(resolve => setTimeout(resolve))

function listen(holder: Echo) {
  const seen: [number, number][] = []
  holder.subscribe((state, previous) => seen.push([state, previous]))
  return seen
}

describe('a state holder', () => {
  test('starts a handler after its caller and never lets one wait for another', async () => {
    const holder = new Echo()
    const seen = listen(holder)
    let answer!: (value: number) => void
    holder.add(new Promise<number>(resolve => (answer = resolve)))
    holder.add(2)
    expect(holder.state).toBe(0)
    await settled()
    answer(1)
    await settled()
    expect(seen).toEqual([
      [2, 0],
      [1, 2],
    ])
  })

  test('sends no equal state twice, except the very first', async () => {
    const holder = new Echo(true)
    const seen = listen(holder)
    for (const event of [0, 2, 3, 5, 4]) holder.add(event)
    await settled()
    expect(seen.map(([state]) => state)).toEqual([0, 3, 4])
  })

  test('tells every listener although one throws', async () => {
    const report = vi.spyOn(globalThis, 'reportError').mockImplementation(() => {})
    const holder = new Echo()
    const fault = new Error('listener')
    holder.subscribe(() => {
      throw fault
    })
    const seen = listen(holder)
    holder.add(1)
    await settled()
    expect(seen).toEqual([[1, 0]])
    expect(report).toHaveBeenCalledWith(fault)
  })

  test('does nothing after its end, and reports what a handler threw before it', async () => {
    const report = vi.spyOn(globalThis, 'reportError').mockImplementation(() => {})
    const holder = new Echo()
    const seen = listen(holder)
    const fault = new Error('handler')
    holder.add(Promise.reject(fault))
    await settled()
    expect(report).toHaveBeenCalledWith(fault)
    holder.add(settled().then(() => 1))
    await Promise.resolve()
    holder.add(2)
    holder.close()
    await settled()
    await settled()
    expect(seen).toEqual([])
    expect(holder.state).toBe(0)
  })
})
