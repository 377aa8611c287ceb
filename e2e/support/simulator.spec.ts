/*
 * Checks the simulator that the other tests stand on: its home and back key, the host's answers,
 * the services, and the phone with its plugins. Calls are made from inside the module's frame,
 * through `ask` for the host and `use` for plugins, and the outcome is read from the replies or
 * from the records behind `host`. A test that changes a setting does so before the call that
 * should feel it.
 */
import { expect, test } from '@playwright/test'
import { openModule, openSimulator } from './openModule'

test('the owner opens a module from the home of the host and leaves it with the back key', async ({
  page,
}) => {
  // No module is opened here, because the home gives way as soon as one is.
  const { phone, host } = await openSimulator(page)
  const home = page.getByRole('region', { name: 'Home' })
  await home.getByRole('button', { name: 'Safety score' }).click()
  await expect(phone.locator('#app')).not.toBeEmpty()
  await expect(home).toBeHidden()
  // Comparing the whole list also proves that one tap sends a single message.
  expect(await host.messages('routeTo')).toEqual([
    {
      to: 'system',
      channel: 'UMBRELLA_METHOD_CHANNEL',
      method: 'routeTo',
      args: 'vehicle_score',
      reply: null,
    },
  ])

  await page.getByRole('button', { name: 'Back' }).click()
  await expect(home).toBeVisible()
  expect(await host.modulesLeft()).toBe(1)
})

test('the host answers requests, plain methods and what a test lays down', async ({ page }) => {
  const { host, ask } = await openSystem(page)
  // Requests by path travel as arguments of the one method `communication`, whereas plain methods
  // are called by their own name.
  const request = (path: string, at = '', ad: unknown = null) =>
    ask('communication', { path, at, ad })

  const { token } = (await request('base.data.getApiHeaderData')) as { token: string }
  // Both ways of asking must give the same token.
  expect(await ask('getApiHeaderData')).toMatchObject({ token, lang: 'en' })
  await request('base.data.sharedPref', 'set', { key: 'flag', value: 'true' })
  expect(await request('base.data.sharedPref', 'get', { key: 'flag' })).toBe('true')
  // A key that was never set is answered with null, while an unknown path, as below, is an error.
  expect(await request('base.data.sharedPref', 'get', { key: 'other' })).toBeNull()
  await expect(request('base.data.unheardOf')).rejects.toThrow('does not know')

  // Switches count for later requests: the header request that succeeded above now fails.
  await host.turn({ language: 'ta', headers: 'missing' })
  const texts = JSON.parse((await request('base.data.qvlangGetObject', 'ds')) as string)
  expect(texts.ds_hns_yes).toBe('ஆம்')
  await expect(request('base.data.getApiHeaderData')).rejects.toThrow('No header map')

  // Answers are found by method name or by full path and take the place of the host's own. The
  // stored flag was 'true', but the function gets `{ key: 'flag' }` and 'get', so the reply
  // becomes 'get flag'.
  await host.answer({
    getOrderNumber: 'B-12',
    'base.data.sharedPref': ({ key }: { key: string }, at: string) => `${at} ${key}`,
    'gps.data.getVehicleData': () => {
      // Thrown in the test process, yet it comes back through the page as the rejection of the
      // request.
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
  // The result arrives as the text 'true', not as a boolean.
  expect((await host.messages('onActivityResult'))[0]!.args.ad.resultStatus).toBe('true')
})

test('a payment that the help pages open is answered as an activity, a visit on its own channel', async ({
  page,
}) => {
  const { ask, host } = await openSystem(page)
  const payment = { at: 'OPEN_PAYMENT_GATEWAY', ad: {} }
  await ask('communication', { path: 'app.redirect.helpSectionStartActivity', at: '', ad: payment })
  await page.getByRole('button', { name: 'Finish with success' }).click()
  // Waiting for this message first gives the next check its meaning: an empty list would prove
  // nothing before the result was out.
  await expect.poll(async () => (await host.messages('onActivityResult')).length).toBe(1)
  expect(await host.messages('ON_ACTIVITY_RESULT')).toEqual([])

  await ask('START_ACTIVITY_FOR_RESULT', payment)
  await page.getByRole('button', { name: 'Finish without success' }).click()
  // Here the result is a plain boolean on the method of its own, unlike the activity above.
  await expect.poll(() => host.messages('ON_ACTIVITY_RESULT')).toMatchObject([{ args: false }])
})

test('the services answer as a test lays down, and tell what reached them', async ({ page }) => {
  const { phone, host, ask } = await openSystem(page)
  const url = await ask('getHostUrl')
  // Fetches from within the frame, so that the phone's network state applies to it. Status and
  // body are returned as a pair because a Response cannot be handed from the page to the test.
  const call = () =>
    phone.locator('body').evaluate(async (_, url) => {
      const response = await fetch(`${url}/rest/trucks?page=2`, { method: 'POST', body: '{"a":1}' })
      return [response.status, await response.json()]
    }, url)

  await host.serve('/rest/trucks', { status: 503, body: { success: false } })
  expect(await call()).toEqual([503, { success: false }])
  await expect.poll(() => host.requests('/rest/trucks')).toHaveLength(1)
  // The query is split from the path and its values stay text, '2', while the JSON body is parsed,
  // so `a` is the number 1.
  expect((await host.requests('/rest/trucks'))[0]).toMatchObject({
    method: 'POST',
    query: { page: '2' },
    body: { a: 1 },
  })
  await host.serve('/rest/trucks', null)
  // Once the answer is taken back, it matters just that the 503 is gone, not what the services say
  // instead.
  expect((await call())[0]).not.toBe(503)

  await host.setPhone({ network: 'offline' })
  await expect(call()).rejects.toThrow('Failed to fetch')
})

test('the phone answers the plugins of the page', async ({ page }) => {
  const { host, use } = await openPhone(page)
  // The listener must be in place before the network changes. It leaves the status on `window`,
  // where a later `use` can read it.
  await use(`Network.addListener('networkStatusChange', status => (window.seen = status))`)
  await host.setPhone({ network: 'offline', position: { latitude: 19, longitude: 73 } })
  expect(await use('window.seen')).toEqual({ connected: false, connectionType: 'none' })
  expect(await use('Geolocation.getCurrentPosition()')).toMatchObject({
    coords: { latitude: 19, longitude: 73 },
  })

  await host.setPhone({ location: 'refused for good', whatsApp: 'missing' })
  expect(await use('Geolocation.requestPermissions()')).toMatchObject({ location: 'denied' })
  // Asking for permission resolves with 'denied', but asking for the position rejects. The error
  // is caught in the page, since `instanceof` has to be tested where the object was made.
  expect(
    await use('Geolocation.getCurrentPosition().catch(e => [e instanceof Error, e.code])'),
  ).toEqual([true, 'OS-PLUG-GLOC-0003'])
  expect(await use('AppLauncher.canOpenUrl({ url: "com.whatsapp" })')).toEqual({ value: false })

  await use('Share.share({ text: "Track it" })')
  await use('AppLauncher.openUrl({ url: "tel:100" })')
  await use('NativeSettings.openAndroid({ option: "location" })')
  await use('Haptics.vibrate({ duration: 100 })')
  await use('Preferences.set({ key: "seen", value: "yes" })')
  expect(await use('Preferences.get({ key: "seen" })')).toEqual({ value: 'yes' })
  expect(await use('Preferences.get({ key: "other" })')).toEqual({ value: null })
  // The phone keeps what the plugins were asked to do. Links and settings share the list `opened`,
  // in the order of the calls.
  expect(await host.phone()).toMatchObject({
    shared: [{ text: 'Track it' }],
    opened: ['tel:100', 'settings:location'],
    vibrations: [100],
    preferences: { seen: 'yes' },
    statusBar: { overlays: false, color: '#ffffff', style: 'LIGHT' },
  })
})

test('the owner picks a contact, or goes back and the phone never answers', async ({ page }) => {
  const { host, use } = await openPhone(page)
  expect(await use('Contacts.checkPermissions()')).toEqual({ contacts: 'prompt' })
  // The trailing `&& null` makes the expression give null at once. Without it `use` would wait for
  // the contact, and the test would never reach the tap that picks one. The outcome is left in
  // `window.seen`.
  const pick = () =>
    use(`Contacts.pickContact({ projection: { name: true, phones: true } }).then(
      ({ contact }) => (window.seen = [contact.name.display, contact.phones?.[0].number]),
      error => (window.seen = error.message),
    ) && null`)
  const list = page.getByRole('region', { name: 'Contacts' })

  await pick()
  await expect.poll(async () => (await host.phone()).inFront).toBe(false)
  await list.getByRole('button', { name: 'Ramesh Yadav' }).click()
  await expect.poll(() => use('window.seen')).toEqual(['Ramesh Yadav', '+91 90000 10010'])
  await expect.poll(async () => (await host.phone()).inFront).toBe(true)

  // Clears the first contact, or the check for null below would find Ramesh Yadav.
  await use('(window.seen = null)')
  await pick()
  await host.back()
  await expect(list).toHaveCount(0)
  expect(await use('window.seen')).toBeNull()

  // With the permission refused the call does answer, with an error, whereas going back left it
  // open.
  await host.setPhone({ contacts: 'refused for good' })
  expect(await use('Contacts.requestPermissions()')).toEqual({ contacts: 'denied' })
  await pick()
  await expect.poll(() => use('window.seen')).toContain('Permission is required')
})

test('camera and gallery give real files, one of them damaged', async ({ page }) => {
  const { host, use } = await openPhone(page)
  // Starts the call without waiting for it, as the contact picker does, and leaves sizes or an
  // error code in `window.seen`. The gallery gives a list in `results` and the camera a single
  // photo, so `[result]` lets one loop serve both. A file that cannot be decoded becomes
  // 'unreadable' and does not spoil the others.
  const take = (call: string) =>
    use(`Camera.${call}.then(
      async result => {
        const files = []
        for (const { webPath } of result.results ?? [result]) {
          const file = await (await fetch(webPath)).blob()
          const size = await createImageBitmap(file).then(
            ({ width, height }) => [width, height],
            () => 'unreadable',
          )
          files.push(size)
        }
        window.seen = files
      },
      error => (window.seen = error.code),
    ) && null`)
  const gallery = page.getByRole('region', { name: 'Gallery' })

  await take('chooseFromGallery({ allowMultipleSelection: true })')
  for (const name of ['Upright', 'Damaged', 'Small'])
    await gallery.getByRole('button', { name }).click()
  await gallery.getByRole('button', { name: 'Add 3' }).click()
  // Sizes follow the order of the taps, with the damaged file keeping its place in the middle.
  await expect.poll(() => use('window.seen')).toEqual([[1280, 1920], 'unreadable', [320, 240]])

  await take('takePhoto({})')
  await page.getByRole('region', { name: 'Camera' }).getByRole('button', { name: 'Front' }).click()
  await expect.poll(() => use('window.seen')).toEqual([[1920, 1280]])
  await take('takePhoto({})')
  await host.back()
  // Going back from the camera is answered with an error code, unlike going back from the
  // contacts.
  await expect.poll(() => use('window.seen')).toBe('OS-PLUG-CAMR-0006')
  await host.setPhone({ camera: 'refused' })
  await take('takePhoto({})')
  // No tap is needed here: the refusal itself ends the call.
  await expect.poll(() => use('window.seen')).toBe('OS-PLUG-CAMR-0003')
})

test('a page that loads again gets its phone and its module back', async ({ page }) => {
  const { phone, host } = await openModule(page, 'khata')
  await expect(phone.locator('#app')).not.toBeEmpty()
  // Reloads the frame alone. The host around it keeps its messages, which is why the second
  // `routeTo` makes two.
  await phone.locator('body').evaluate(() => location.reload())
  await expect.poll(() => host.messages('routeTo')).toHaveLength(2)
  await expect(phone.locator('#app')).not.toBeEmpty()
})

test('an edit makes the host load again, with the same module and choices', async ({ page }) => {
  const { phone, host } = await openModule(page, 'khata')
  await host.turn({ ledgerBook: 'empty' })
  await host.setPhone({ network: 'offline' })
  // This time the host itself is loaded again, so the module, the switches and the phone's state
  // must all outlive its page.
  await page.reload()
  await expect(phone.getByText('You are offline')).toBeVisible()
  // Uses the simulator's own control, which must show the restored state: `uncheck` does nothing
  // to a box that is already clear.
  await page.getByRole('checkbox', { name: 'Offline' }).uncheck()
  await phone.getByRole('button', { name: 'Retry' }).click()
  await expect(phone.getByText('Expense Manager')).toBeVisible()
})

/** Lets a test call the host the way that the system does. */
async function openSystem(page: Parameters<typeof openSimulator>[0]) {
  // Any loaded module would do; it provides the frame in which the calls are made.
  const opened = await openModule(page, 'khata')
  const ask = (method: string, args: unknown = null) =>
    opened.phone.locator('body').evaluate(
      async (_, [method, args]) => {
        // The import runs in the browser, which resolves the path against the address of the page
        // and not against this folder.
        const { MethodChannel } = await import(/* @vite-ignore */ `${'/e2e/inSystem/channels.js'}`)
        return MethodChannel.named('COMMUNICATION_WITH_NATIVE_APP').invoke(method, args)
      },
      [method, args] as const,
    )
  return { ...opened, ask }
}

/** Lets a test use the phone's plugins the way that the system does. */
async function openPhone(page: Parameters<typeof openSimulator>[0]) {
  const { phone, host } = await openModule(page, 'khata')
  const app = phone.locator('body')
  // Puts the plugins on the frame's `window` under their own names, so that code given to `use`
  // can say `Network` or `Camera`. A reload of the frame would lose them.
  await app.evaluate(async () => {
    const { registerPlugin } = await import(/* @vite-ignore */ `${'/e2e/inSystem/channels.js'}`)
    for (const { name } of (window as any).Capacitor.PluginHeaders)
      Object.assign(window, { [name]: registerPlugin(name) })
  })
  // The code has to be one expression beginning on the first line, because it is placed right
  // after `return`. It sees globals of the frame but no variables of the test. A promise is
  // awaited, and its value must be one that can be passed out of the page.
  const use = (code: string) => app.evaluate((_, code) => new Function(`return ${code}`)(), code)
  return { host, use }
}
