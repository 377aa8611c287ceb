import { expect, test } from '@playwright/test'
import { openModule, openSimulator } from './openModule'

test('the owner opens a module from the home of the host and leaves it with the back key', async ({
  page,
}) => {
  const { phone, host } = await openSimulator(page)
  const home = page.getByRole('region', { name: 'Home' })
  await home.getByRole('button', { name: 'Ledger' }).click()
  await expect(phone.locator('#app')).not.toBeEmpty()
  await expect(home).toBeHidden()
  expect(await host.messages('routeTo')).toEqual([
    {
      to: 'system',
      channel: 'UMBRELLA_METHOD_CHANNEL',
      method: 'routeTo',
      args: 'khata',
      reply: null,
    },
  ])

  await page.getByRole('button', { name: 'Back' }).click()
  await expect(home).toBeVisible()
  expect(await host.modulesLeft()).toBe(1)
})

test('the host answers requests, plain methods and what a test lays down', async ({ page }) => {
  const { host, ask } = await openSystem(page)
  const request = (path: string, at = '', ad: unknown = null) =>
    ask('communication', { path, at, ad })

  const { token } = (await request('base.data.getApiHeaderData')) as { token: string }
  expect(await ask('getApiHeaderData')).toMatchObject({ token, lang: 'en' })
  await request('base.data.sharedPref', 'set', { key: 'flag', value: 'true' })
  expect(await request('base.data.sharedPref', 'get', { key: 'flag' })).toBe('true')
  expect(await request('base.data.sharedPref', 'get', { key: 'other' })).toBeNull()
  await expect(request('base.data.unheardOf')).rejects.toThrow('does not know')

  await host.turn({ language: 'ta', headers: 'missing' })
  const texts = JSON.parse((await request('base.data.qvlangGetObject', 'ds')) as string)
  expect(texts.ds_hns_yes).toBe('ஆம்')
  await expect(request('base.data.getApiHeaderData')).rejects.toThrow('No header map')

  await host.answer({
    getOrderNumber: 'B-12',
    'base.data.sharedPref': ({ key }: { key: string }, at: string) => `${at} ${key}`,
    'gps.data.getVehicleData': () => {
      throw new Error('No vehicle today')
    },
  })
  expect(await ask('getOrderNumber')).toBe('B-12')
  expect(await request('base.data.sharedPref', 'get', { key: 'flag' })).toBe('get flag')
  await expect(request('gps.data.getVehicleData')).rejects.toThrow('No vehicle today')
})

test('a screen of the host covers the module and tells its result', async ({ page }) => {
  const { ask, host } = await openSystem(page)
  await ask('communication', { path: 'app.redirect.handleActionResponse', at: 'REPORTS', ad: {} })
  await expect(page.getByText('REPORTS', { exact: true })).toBeVisible()
  await page.getByRole('button', { name: 'Finish with success' }).click()
  await expect(page.getByText('REPORTS', { exact: true })).toBeHidden()
  expect((await host.messages('onActivityResult'))[0]!.args.ad.resultStatus).toBe('true')
})

test('the services answer as a test lays down, and tell what reached them', async ({ page }) => {
  const { phone, host, ask } = await openSystem(page)
  const url = await ask('getHostUrl')
  const call = () =>
    phone.locator('body').evaluate(async (_, url) => {
      const response = await fetch(`${url}/rest/trucks?page=2`, { method: 'POST', body: '{"a":1}' })
      return [response.status, await response.json()]
    }, url)

  await host.serve('/rest/trucks', { status: 503, body: { success: false } })
  expect(await call()).toEqual([503, { success: false }])
  await expect.poll(() => host.requests('/rest/trucks')).toHaveLength(1)
  expect((await host.requests('/rest/trucks'))[0]).toMatchObject({
    method: 'POST',
    query: { page: '2' },
    body: { a: 1 },
  })
  await host.serve('/rest/trucks', null)
  expect((await call())[0]).not.toBe(503)

  await host.setPhone({ network: 'offline' })
  await expect(call()).rejects.toThrow('Failed to fetch')
})

test('the phone answers the plugins of the page', async ({ page }) => {
  const { phone, host } = await openSystem(page)
  const app = phone.locator('body')
  await app.evaluate(async () => {
    const { registerPlugin } = await import(/* @vite-ignore */ `${'/e2e/inSystem/channels.js'}`)
    const seen: unknown[] = []
    Object.assign(window, { seen })
    for (const name of ['Network', 'Share', 'Geolocation', 'AppLauncher', 'NativeSettings'])
      Object.assign(window, { [name]: registerPlugin(name) })
    const { Network } = window as any
    await Network.addListener('networkStatusChange', (status: unknown) => seen.push(status))
  })
  const use = (code: string) => app.evaluate((_, code) => new Function(`return ${code}`)(), code)

  await host.setPhone({ network: 'offline', position: { latitude: 19, longitude: 73 } })
  expect(await use('seen')).toEqual([{ connected: false, connectionType: 'none' }])
  expect(await use('Geolocation.getCurrentPosition()')).toMatchObject({
    coords: { latitude: 19, longitude: 73 },
  })

  await host.setPhone({ location: 'refused for good', whatsApp: 'missing' })
  expect(await use('Geolocation.requestPermissions()')).toMatchObject({ location: 'denied' })
  expect(
    await use('Geolocation.getCurrentPosition().catch(e => [e instanceof Error, e.code])'),
  ).toEqual([true, 'OS-PLUG-GLOC-0003'])
  expect(await use('AppLauncher.canOpenUrl({ url: "com.whatsapp" })')).toEqual({ value: false })

  await use('Share.share({ text: "Track it" })')
  await use('AppLauncher.openUrl({ url: "tel:100" })')
  await use('NativeSettings.openAndroid({ option: "location" })')
  expect(await host.phone()).toMatchObject({
    shared: [{ text: 'Track it' }],
    opened: ['tel:100', 'settings:location'],
  })
})

test('a page that loads again gets its phone and its module back', async ({ page }) => {
  const { phone, host } = await openModule(page, 'khata')
  await expect(phone.locator('#app')).not.toBeEmpty()
  await phone.locator('body').evaluate(() => location.reload())
  await expect.poll(() => host.messages('routeTo')).toHaveLength(2)
  await expect(phone.locator('#app')).not.toBeEmpty()
})

/** Lets a test call the host the way that the system does. */
async function openSystem(page: Parameters<typeof openSimulator>[0]) {
  const opened = await openModule(page, 'khata')
  const ask = (method: string, args: unknown = null) =>
    opened.phone.locator('body').evaluate(
      async (_, [method, args]) => {
        const { MethodChannel } = await import(/* @vite-ignore */ `${'/e2e/inSystem/channels.js'}`)
        return MethodChannel.named('COMMUNICATION_WITH_NATIVE_APP').invoke(method, args)
      },
      [method, args] as const,
    )
  return { ...opened, ask }
}
