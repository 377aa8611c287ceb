// @vitest-environment jsdom
import { beforeEach, expect, test } from 'vitest'
import { plugIn } from './phonePlugins.fixture'

let opened: string[]
let apps: string[]
/**
 * Compares beginnings, so one list serves for schemes such as 'tel:' and for the bare
 * 'com.whatsapp' that `isWhatsAppInstalled` asks about.
 */
const hasAppFor = (url: string) => apps.some(app => url.startsWith(app))

// Has to stand before the import of `./links`, which registers plugins while it loads.
plugIn({
  AppLauncher: {
    canOpenUrl: ({ url }) => ({ value: hasAppFor(url) }),
    openUrl({ url }) {
      if (hasAppFor(url)) opened.push(url)
      return { completed: hasAppFor(url) }
    },
  },
})
const { dial, directionsLink, isWhatsAppInstalled, openOutside, openWhatsApp } = await import(
  './links'
)

// The fake launcher reads both variables at each call, so a test can take the apps away by
// assigning a new list.
beforeEach(() => {
  opened = []
  apps = ['tel:', 'https:', 'whatsapp:', 'com.whatsapp']
})

// A space parts two numbers only between runs of ten digits: '98765 43210' stays whole, while
// '9876543210 9123456780' is split and its first half dialled. Invisible marks may stand around
// that space. Pieces without a number, such as 'NA', are passed over, and a '*' or '#' is not
// stripped, so such codes never match.
test.each([
  ['98765 43210', 'tel:9876543210'],
  ['+91 (987) 654-3210', 'tel:+919876543210'],
  ['1800-123-4567', 'tel:18001234567'],
  ['112', 'tel:112'],
  ['', undefined],
  ['*#06#', undefined],
  ['**21*9876543210#', undefined],
  ['9876543210;ext=1', 'tel:9876543210'],
  ['NA / 98765 43210/9123456780', 'tel:9876543210'],
  ['9876543210 9123456780', 'tel:9876543210'],
  ['\u202a+91 98765\u201143210\u202c', 'tel:+919876543210'],
  ['\u2068022\u20132345\u22126789\u2069', 'tel:02223456789'],
  ['\u202a9876543210\u202c \u202a9123456780\u202c', 'tel:9876543210'],
  ['\u202a*#06#\u202c', undefined],
  ['support', undefined],
])('dials %j as %j', async (number, address) => {
  expect(await dial(number)).toBe(address ? 'opened' : 'unavailable')
  expect(opened).toEqual(address ? [address] : [])
})

test('WhatsApp gets the number with its country and the text as it is', async () => {
  const text = 'नमस्कार & hello? #1'
  // A leading "+" or zeros are dropped, then ten digits get 91 in front; the third already has
  // twelve and stays. Without a number the link has no `phone` at all, hence the null.
  for (const number of ['9876543210', '09876543210', '+919876543210', undefined])
    expect(await openWhatsApp(text, number)).toBe('opened')
  const sent = opened.map(address => new URL(address).searchParams)
  expect(sent.map(query => query.get('phone'))).toEqual([...Array(3).fill('919876543210'), null])
  expect(new Set(sent.map(query => query.get('text')))).toEqual(new Set([text]))
})

test('a missing WhatsApp is told', async () => {
  expect(await isWhatsAppInstalled()).toBe(true)
  apps = []
  expect(await isWhatsAppInstalled()).toBe(false)
  expect(await openWhatsApp('Hello')).toBe('unavailable')
})

test('directions keep the fraction of whole degrees', () => {
  const link = new URL(directionsLink({ lat: 28.5, lng: 77 }))
  expect(link.pathname).toBe('/maps')
  // 77 alone would be written without a fraction, so `decimal` makes it 77.0; the comma is encoded
  // as %2C.
  expect(link.search).toBe('?daddr=28.5%2C77.0')
})

test('only web pages open outside', async () => {
  expect(await openOutside('https://bills.test/a%20b.pdf?x=1')).toBe('opened')
  expect(await openOutside('javascript:alert(1)')).toBe('unavailable')
  expect(await openOutside('intent://pay#Intent;end')).toBe('unavailable')
  // The address arrives unchanged: its %20 is not encoded a second time.
  expect(opened).toEqual(['https://bills.test/a%20b.pdf?x=1'])
})
