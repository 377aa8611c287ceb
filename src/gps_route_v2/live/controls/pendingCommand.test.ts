import { beforeEach, expect, test, vi } from 'vitest'
import { PendingCommand } from './pendingCommand'

beforeEach(() => {
  vi.useFakeTimers()
  return () => vi.useRealTimers()
})

test('a command is lost once its time is over by the clock; a newer one starts the time anew', () => {
  const lost = vi.fn()
  const command = new PendingCommand(120_000, lost)
  command.start()
  vi.advanceTimersByTime(100_000)
  command.start()
  vi.advanceTimersByTime(119_000)
  expect([command.isPending, command.remainingMs, lost.mock.calls.length]).toEqual([true, 1000, 0])
  vi.setSystemTime(Date.now() + 600_000) // the phone slept
  vi.advanceTimersByTime(1000)
  expect([command.isPending, lost.mock.calls.length]).toEqual([false, 1])
})

test('a clock that is set back does not keep a command pending', () => {
  const lost = vi.fn()
  const command = new PendingCommand(120_000, lost)
  command.start()
  vi.setSystemTime(Date.now() - 3_600_000)
  vi.advanceTimersByTime(5000)
  expect([command.isPending, lost.mock.calls.length]).toEqual([false, 1])
})

test('a settled command is never lost', () => {
  const lost = vi.fn()
  const command = new PendingCommand(120_000, lost)
  command.start()
  command.end()
  vi.advanceTimersByTime(600_000)
  expect(lost).not.toHaveBeenCalled()
})
