/*
 * Runs the controller against a replaced vehicle list call and checks which truck it takes, which
 * answers it drops and how long a closed banner stays away. Each test has a new controller, but
 * the launch context is shared, so it is set again before each one. Within a test the steps build
 * on each other, because the controller keeps its last truck and the closed banner between
 * refreshes.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { RestError } from '../../../core/rest/apiResult'
import { read } from '../../../core/rest/kinds'
import { FetchVehicleListUseCase } from '../../api/useCases'
import { VehicleListPage } from '../../api/vehicleSummary'
import { launchContext } from '../../launchContext'
import { DriverDetailsController } from './driverDetailsController'

const vNo = 'RJ14GG7306'
let details: DriverDetailsController
beforeEach(() => {
  Object.assign(launchContext(), { vId: 1002, vNo })
  details = new DriverDetailsController()
})

/**
 * Passes the entries through `read`, so a test can name just the fields it is about.
 */
const listOf = (...list: object[]) => ({
  kind: 'ApiSuccess' as const,
  data: { message: null, success: true, data: read(VehicleListPage, { list }) },
})
const call = () => vi.spyOn(FetchVehicleListUseCase, 'call')
/**
 * Promise callbacks that are already queued, and those they queue in turn, run before the timeout
 * does.
 */
const settled = () => new Promise(resolve => setTimeout(resolve))

/**
 * A request that is still unanswered after the wait leaves the state at `DriverDetailsLoading`.
 */
async function refresh() {
  details.add({ kind: 'RefreshDriverDetails', showLoading: true })
  await settled()
  const { kind, currentVehicle } = details.state
  return [kind, currentVehicle.drvName]
}

test('the truck is the one with exactly its number; not found, it stays as it was', async () => {
  // The longer number stands first, so a match on the beginning alone would take the wrong truck.
  const calls = call().mockResolvedValue(listOf({ vNo: `${vNo}1` }, { vNo, drvName: 'Mukesh' }))
  expect(await refresh()).toEqual(['DriverDetailsLoaded', 'Mukesh'])

  calls.mockResolvedValue(listOf({ vNo: null }, { vNo: 'KA01AL9043' }))
  expect(await refresh()).toEqual(['DriverDetailsFailed', 'Mukesh'])
  calls.mockResolvedValue({ kind: 'ApiFailure', error: new RestError('connection', '') })
  expect(await refresh()).toEqual(['DriverDetailsFailed', 'Mukesh'])
  // Null would equal null in a plain comparison, so the controller has to give up before it
  // compares.
  Object.assign(launchContext(), { vNo: null })
  calls.mockResolvedValue(listOf({ vNo: null }))
  expect(await refresh()).toEqual(['DriverDetailsFailed', 'Mukesh'])
})

test('an answer that a newer one has overtaken is dropped', async () => {
  // Holds the first answer back until the second refresh has loaded; then it is given by hand, too
  // late to count.
  let answerFirst!: (answer: ReturnType<typeof listOf>) => void
  call()
    .mockReturnValueOnce(new Promise(resolve => (answerFirst = resolve)))
    .mockResolvedValueOnce(listOf({ vNo, drvName: 'New' }))
  await refresh()
  await refresh()
  answerFirst(listOf({ vNo, drvName: 'Old' }))
  await settled()
  expect(details.state.currentVehicle.drvName).toBe('New')
})

test('a banner shows until the owner closes it, and again when it has something new to say', async () => {
  const calls = call()
  // The category stays the same throughout, so only the text can tell a new banner from the closed
  // one.
  const shownWith = async (message: string | null) => {
    const bottomMessage = { messageCategory: 'PENALTY', message }
    calls.mockResolvedValue(listOf({ vNo, bottomMessage }))
    await refresh()
    return details.state.currentVehicle.bottomMessage !== null
  }
  expect(await shownWith(null)).toBe(true)
  details.add({ kind: 'CloseBanner' })
  await settled()
  expect(details.state.currentVehicle.bottomMessage).toBeNull()
  // PENALTY with no text equals the closed banner and stays hidden; PENALTY with 'Recharge today'
  // differs and shows.
  expect(await shownWith(null)).toBe(false)
  expect(await shownWith('Recharge today')).toBe(true)
})
