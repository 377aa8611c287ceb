import { beforeEach, expect, test, vi } from 'vitest'
import { RestError } from '../../../core/rest/apiResult'
import { read } from '../../../core/rest/kinds'
import { FetchVehicleListUseCase } from '../../api/useCases'
import { VehicleListPage } from '../../api/vehicleSummary'
import { launchContext } from '../../launchContext'
import { DriverDetailsController } from './driverDetailsController'

const vNo = 'RJ14GG7306'
beforeEach(() => {
  Object.assign(launchContext(), { vNo, currentVehicle: { drvName: 'Known before' } })
})

const listOf = (...list: object[]) => ({
  kind: 'ApiSuccess' as const,
  data: { message: null, success: true, data: read(VehicleListPage, { list }) },
})
const call = () => vi.spyOn(FetchVehicleListUseCase, 'call')
const settled = () => new Promise(resolve => setTimeout(resolve))

async function refresh(details = new DriverDetailsController()) {
  details.add({ kind: 'RefreshDriverDetails' })
  await settled()
  return details.state.kind
}

test('the truck is the one with exactly its number', async () => {
  call().mockResolvedValue(listOf({ vNo: `${vNo}1` }, { vNo, drvName: 'Mukesh' }))
  expect(await refresh()).toBe('DriverDetailsLoaded')
  expect(launchContext().currentVehicle.drvName).toBe('Mukesh')
})

test('a truck that is not found keeps what is known of it', async () => {
  const calls = call().mockResolvedValue(listOf({ vNo: null }, { vNo: 'KA01AL9043' }))
  expect(await refresh()).toBe('DriverDetailsFailed')
  calls.mockResolvedValue({ kind: 'ApiFailure', error: new RestError('connection', '') })
  expect(await refresh()).toBe('DriverDetailsFailed')
  launchContext().vNo = null
  calls.mockResolvedValue(listOf({ vNo: null }))
  expect(await refresh()).toBe('DriverDetailsFailed')
  expect(launchContext().currentVehicle.drvName).toBe('Known before')
})

test('an answer that a newer one has overtaken is dropped', async () => {
  let answerFirst!: (answer: ReturnType<typeof listOf>) => void
  call()
    .mockReturnValueOnce(new Promise(resolve => (answerFirst = resolve)))
    .mockResolvedValueOnce(listOf({ vNo, drvName: 'New' }))
  const details = new DriverDetailsController()
  await refresh(details)
  await refresh(details)
  answerFirst(listOf({ vNo, drvName: 'Old' }))
  await settled()
  expect(launchContext().currentVehicle.drvName).toBe('New')
})
