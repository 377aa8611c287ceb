/*
 * Compares texts before and after `redact`: addresses, plain or percent-encoded, and JSON, also
 * where it is held as a string within other JSON.
 */
import { expect, test } from 'vitest'
import { redact } from './redact'

// In the percent-encoded link the hiding runs on past `%26v%3D1`, since an encoded `&` does not
// end a value. The line separator inside one token needs a pattern whose dot matches line ends
// too. In the last row `token` is a value and not a name, so it stays.
test.each([
  ['https://a.in/verify/?token=s3cret&x=1', 'https://a.in/verify/?token=hidden&x=1'],
  ['https://a.in/report?x=1&token=s3%2Bcret%3D', 'https://a.in/report?x=1&token=hidden'],
  [
    'https://wa.me/?text=Unlock%3A%20https%3A%2F%2Fa.in%2F%3Ftoken%3Ds3cret%26v%3D1',
    'https://wa.me/?text=Unlock%3A%20https%3A%2F%2Fa.in%2F%3Ftoken%3Dhidden',
  ],
  [
    'PUT https://b.in/v.mp4?X-Amz-Date=1&X-Amz-Signature=s3cret&x=1 failed',
    'PUT https://b.in/v.mp4?hidden failed',
  ],
  ['https://b.in/v.mp4?Expires=1&Signature=s3cret', 'https://b.in/v.mp4?hidden'],
  ['{"url":"https:\\/\\/b.in\\/v.mp4?sig=s3cret"}', '{"url":"https:\\/\\/b.in\\/v.mp4?hidden"}'],
  ['{"macId": "A1", "command" : "78787878"}', '{"macId": "A1", "command" : "hidden"}'],
  [
    '{"feature":"UNLOCK","deviceResponse":"7e01"}',
    '{"feature":"UNLOCK","deviceResponse":"hidden"}',
  ],
  ['{"token": 78787878, "vId": 7}', '{"token": "hidden", "vId": 7}'],
  ['{"token":"s3\u2028cret","vId":7}', '{"token":"hidden","vId":7}'],
  ['https://a.in/list?pageNo=0&text=token', 'https://a.in/list?pageNo=0&text=token'],
])('%s', (text, shown) => {
  expect(redact(text)).toBe(shown)
})

// `order` lies one string deeper in `inner` than in `ad`, so its quotes carry more backslashes
// there. The token itself holds quotes and ends in a backslash, and neither may be mistaken for
// the end of the value.
test('keeps JSON readable, also where one text lies inside another', () => {
  const order = { token: 's3cret "quoted" \\', command: 78787878, note: 'kept' }
  const event = {
    messageText: 'Tap "here": s3cret\\',
    extra: { ad: JSON.stringify({ order, inner: JSON.stringify(order) }) },
    message: 'kept',
  }
  const shown = JSON.parse(redact(JSON.stringify(event)))
  expect(JSON.stringify(shown)).not.toMatch(/s3cret|78787878/)
  expect(shown).toMatchObject({ messageText: 'hidden', message: 'kept' })
  const { order: outer, inner } = JSON.parse(shown.extra.ad)
  expect([outer, JSON.parse(inner)]).toEqual(
    Array(2).fill({ token: 'hidden', command: 'hidden', note: 'kept' }),
  )
})
