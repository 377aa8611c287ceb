// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { plugIn } from './phonePlugins.fixture'

/**
 * Throws at once instead of rejecting, yet `choose` is async, so `pick` still meets the error in
 * its catch and has `code` to go by.
 */
const fail = (code: string) => () => {
  throw Object.assign(new Error(), { code })
}

// The code decides which permission counts. In the third case it asks for `readExternalStorage`,
// which stays 'prompt', so the denied camera changes nothing and the list is empty.
test.each([
  ['the camera', 'OS-PLUG-CAMR-0003', { camera: 'denied' }, 'refused for good'],
  ['the gallery', 'OS-PLUG-CAMR-0005', { readExternalStorage: 'denied' }, 'refused for good'],
  ['the gallery, once', 'OS-PLUG-CAMR-0005', { camera: 'denied' }, []],
  ['nothing, but went back', 'OS-PLUG-CAMR-0020', { camera: 'denied' }, []],
  ['nothing, and the phone fails', 'OS-PLUG-CAMR-0012', {}, 'failed'],
])('the owner refuses %s', async (_, code, states, answer) => {
  const checkPermissions = () => ({
    ...{ camera: 'granted', photos: 'granted', readExternalStorage: 'prompt' },
    ...states,
  })
  plugIn({ Camera: { chooseFromGallery: fail(code), checkPermissions } })
  const { choosePhotos } = await import('./camera')
  expect(await choosePhotos(1, 90)).toEqual(answer)
})
