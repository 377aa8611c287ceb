// @vitest-environment jsdom
import { afterEach, expect, test, vi } from 'vitest'
import { plugIn } from './phonePlugins.fixture'

const written: any[] = []
const shared: any[] = []
let isFull = false
const phone = {
  Share: { share: (options: unknown) => void shared.push(options) },
  Filesystem: {
    writeFile(options: unknown) {
      if (isFull) throw new Error('No space left')
      written.push(options)
      return { uri: 'file:///cache/truck.png' }
    },
  },
}
plugIn(phone)
const { sharePicture, shareText } = await import('./sharing')

afterEach(() => vi.unstubAllGlobals())

/** A browser whose share sheet ends with `failure`, `tapped` just before or long ago. */
function browser(failure?: string, tapped = true) {
  plugIn({})
  const share = vi.fn(async () => {
    if (failure) throw new DOMException('', failure)
  })
  vi.stubGlobal('navigator', { share, canShare: () => true, userActivation: { isActive: tapped } })
  return share
}

test('tells how sharing in a browser ended', async () => {
  browser()
  expect(await shareText('Hello')).toBe('shared')
  browser('AbortError')
  expect(await shareText('Hello')).toBe('dismissed')
  browser('NotAllowedError', false)
  expect(await shareText('Hello')).toBe('needs tap')
  browser('NotAllowedError')
  expect(await shareText('Hello')).toBe('unavailable')
  vi.stubGlobal('navigator', {})
  expect(await shareText('Hello')).toBe('unavailable')
})

test('a picture goes as a PNG file with its text', async () => {
  const share = browser()
  await sharePicture(new Blob(['png']), 'Look')
  const [content] = share.mock.calls[0] as unknown as [ShareData]
  expect(content.text).toBe('Look')
  expect(content.files![0]!.name).toMatch(/^\d{4}-\d\d-\d\d \d\d\.\d\d\.\d\d\.png$/)
})

test('the phone shares a picture from its temporary folder, or the text alone', async () => {
  plugIn(phone)
  expect(await sharePicture(new Blob(['png']), 'Look')).toBe('shared')
  isFull = true
  expect(await sharePicture(new Blob(['png']), 'Look again')).toBe('shared')
  expect(written).toMatchObject([{ directory: 'CACHE', data: btoa('png') }])
  expect(shared).toEqual([
    { text: 'Look', files: ['file:///cache/truck.png'] },
    { text: 'Look again' },
  ])
})
