/*
 * Uploads a file through the running system in a real browser and checks the request, the progress
 * told and the kind of each failure. The helper `upload` runs inside the frame and answers a pair:
 * 'taken' or the error's kind, and the last share told. The four cases differ only in what the
 * address does: accept, refuse, be out of reach or hang.
 */
import { expect, test } from '@playwright/test'
import { holdRequests } from './support/holdRequests'
import { openModule } from './support/openModule'

test('a file goes bare to its address, tells its progress, and counts only when it was taken', async ({
  page,
}) => {
  await page.clock.install()
  const { phone, host } = await openModule(page, 'khata')
  const upload = (address: string) =>
    phone.locator('body').evaluate(async (_, address) => {
      // The address is an expression, so the bundler leaves the import alone and the browser loads
      // the script at run time.
      const { uploadFile } = await import(/* @vite-ignore */ `${'/e2e/inSystem/uploadFile.js'}`)
      const shares: number[] = []
      const video = new File(['video'.repeat(100_000)], 'truck.mp4', { type: 'video/mp4' })
      const end = await uploadFile(address, video, (share: number) => shares.push(share)).then(
        () => 'taken',
        (error: { kind: string }) => error.kind,
      )
      return [end, shares.at(-1)]
    }, address)
  const services = await page.evaluate(() => `/services/${window.host.session}`)

  await host.serve('/presigned/', { status: 200 })
  expect(await upload(`${services}/presigned/truck.mp4?sig=1`)).toEqual(['taken', 1])
  const [request] = await host.requests('/presigned/')
  // The five letters of 'video', 100,000 times, make these 500,000 bytes.
  expect(request).toMatchObject({ method: 'PUT', headers: { 'content-length': '500000' } })
  // A browser adds this header by itself when a body has a type, as this file has with video/mp4.
  expect(Object.keys(request!.headers)).not.toContain('content-type')
  expect(Object.keys(request!.headers)).not.toContain('token')

  await host.serve('/presigned/', { status: 403 })
  // The whole body went out before the refusal, so a share of 1 alone doesn't mean success.
  expect(await upload(`${services}/presigned/truck.mp4`)).toEqual(['status', 1])
  // No connection means no progress, so the list of shares stays empty and its last one is
  // undefined.
  expect(await upload('http://localhost:1/')).toEqual(['connection', undefined])

  await holdRequests(page, '**/presigned/**')
  const hanging = upload(`${services}/presigned/truck.mp4`)
  await page.waitForRequest(/presigned/)
  // The page's clock is installed, so two minutes pass at once. The request must be out before, or
  // its time would not have begun.
  await page.clock.runFor('02:00')
  expect(await hanging).toEqual(['connection', undefined])
})
