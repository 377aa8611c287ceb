import { expect, test, vi } from 'vitest'
import { RestError } from '../../../core/rest/apiResult'
import { FetchItineraryUseCase, FetchPathDetailUseCase } from '../../api/useCases'
import { launchContext } from '../../launchContext'
import { PlayRouteController } from './playRouteController'

test('a failure is told at once, and the call that goes on ends unheard with the screen', async () => {
  Object.assign(launchContext(), { vId: 7 })
  const error = new RestError('connection', 'No connection')
  vi.spyOn(FetchItineraryUseCase, 'call').mockResolvedValue({ kind: 'ApiFailure', error })
  // Not a spy, which would hear every failure.
  FetchPathDetailUseCase.call = (_, options) =>
    new Promise((_, reject) => {
      options!.signal!.addEventListener('abort', () => reject(options!.signal!.reason))
    })
  const unheard = vi.fn()
  process.on('unhandledRejection', unheard)
  const route = new PlayRouteController()
  route.send({ fromTime: 1, toTime: 9 })
  await vi.waitFor(() => expect(route.state).toEqual({ kind: 'PlayRouteFailed', error }))
  route.close()
  await new Promise(resolve => setTimeout(resolve))
  process.off('unhandledRejection', unheard)
  expect(unheard).not.toHaveBeenCalled()
})
