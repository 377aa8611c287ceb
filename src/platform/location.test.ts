// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { plugIn } from './phonePlugins.fixture'

/**
 * The error carries nothing but a code, since that is the one property `reasonOf` reads.
 */
const fail = (code: string | number) => () => {
  throw Object.assign(new Error(), { code })
}
const permission = (location: string) => () => ({ location, coarseLocation: location })

// Code 0003 alone doesn't settle the answer: `howRefused` then asks for the permission, so
// 'denied' gives 'refused for good', and a check that itself throws 0007 gives 'switched off'.
test.each([
  ['found', () => ({ coords: { latitude: 28.5, longitude: 77 } }), permission('granted')],
  ['refused', fail('OS-PLUG-GLOC-0003'), permission('prompt-with-rationale')],
  ['refused for good', fail('OS-PLUG-GLOC-0003'), permission('denied')],
  ['switched off', fail('OS-PLUG-GLOC-0009'), permission('granted')],
  ['switched off', fail('OS-PLUG-GLOC-0003'), fail('OS-PLUG-GLOC-0007')],
  ['no answer', fail('OS-PLUG-GLOC-0010'), permission('granted')],
  ['refused', fail(1), permission('prompt')], // a browser
  ['no answer', fail(3), permission('granted')],
])('%s', async (kind, getCurrentPosition, checkPermissions) => {
  plugIn({ Geolocation: { getCurrentPosition, checkPermissions } })
  // Imported here because a static import would load the module before `plugIn` has run.
  const { currentPosition } = await import('./location')
  expect(await currentPosition()).toEqual(
    kind === 'found' ? { kind, position: { lat: 28.5, lng: 77 } } : { kind },
  )
})
