/*
 * Opens the calendar in a simulated phone and checks what the host is told before the module
 * leaves: a moment in milliseconds as text, or "null" when nothing was chosen. The clock stands
 * still in Indian time, so the expected moments can be written down exactly. Each test acts on the
 * phone first and then compares the complete list of messages, so a second message would fail it
 * too.
 */
import { expect, type FrameLocator, test } from '@playwright/test'
import { openModule } from './support/openModule'

test.use({ timezoneId: 'Asia/Kolkata' })

const today = '2027-01-15'
/**
 * The offset is that of the time zone set above; with another one the expected moments would no
 * longer match the days on screen.
 */
const epoch = (moment: string) => String(Date.parse(`${moment}+05:30`))

test.beforeEach(({ page }) => page.clock.setFixedTime(`${today}T09:41:07+05:30`))

async function openCalendar(page: Parameters<typeof openModule>[0]) {
  const { phone, host } = await openModule(page, 'calendar_view')
  await expect(phone.getByRole('heading', { name: 'Share truck location till' })).toBeVisible()
  /** Waits until the module has left; gives what the host was told until then. */
  const sentUntilLeft = async () => {
    await expect.poll(() => host.modulesLeft()).toBe(1)
    const methods = (await host.messages()).map(({ method }) => method)
    // indexOf gives -1 for a message that was not sent, which would pass here; the comparison of
    // the returned list catches that case.
    expect(methods.indexOf('SEND_CALENDAR_REQUIRED_DATA')).toBeLessThan(
      methods.indexOf('leaveModule'),
    )
    const sent = await host.messages('SEND_CALENDAR_REQUIRED_DATA')
    return sent.map(({ channel, args }) => [channel, args])
  }
  return { phone, host, sentUntilLeft }
}

const toHost = (text: string) => [['COMMUNICATION_WITH_NATIVE_APP', text]]

/** Turns the wheels, which start at 11:59 PM. */
async function setTime(phone: FrameLocator, hoursOn: number, half: 'AM' | 'PM') {
  await phone.getByRole('button', { name: /edit time/ }).click()
  const sheet = phone.getByRole('dialog')
  // Waits until the sheet has slid in fully, so the taps below do not hit a moving target.
  await expect(sheet.getByRole('button', { name: 'Done' })).toBeInViewport({ ratio: 1 })
  // The sign gives the direction and 0 leaves the hours as they are.
  for (let i = 0; i < Math.abs(hoursOn); i++) {
    await sheet
      .getByRole('spinbutton', { name: 'Hours' })
      .press(hoursOn > 0 ? 'ArrowUp' : 'ArrowDown')
  }
  await sheet.getByText(half, { exact: true }).click()
  await sheet.getByRole('button', { name: 'Done' }).click()
  await expect(sheet).toHaveCount(0)
}

test('without a choice the location is shared until tonight', async ({ page }) => {
  const { phone, sentUntilLeft } = await openCalendar(page)
  await phone.getByRole('button', { name: 'Done' }).click()
  expect(await sentUntilLeft()).toEqual(toHost(epoch(`${today}T23:59:59`)))
})

test('a time that has passed is not taken', async ({ page }) => {
  const { phone, host } = await openCalendar(page)
  // Three hours down from 11:59 PM and then AM makes 08:59 AM, which is before the fixed 09:41.
  await setTime(phone, -3, 'AM')
  await phone.getByRole('button', { name: 'Done' }).click()
  await expect(phone.getByText('a time that is still to come')).toBeVisible()
  expect(await host.messages('SEND_CALENDAR_REQUIRED_DATA')).toEqual([])
})

test('the owner picks a day and a time', async ({ page }) => {
  const { phone, sentUntilLeft } = await openCalendar(page)
  await expect(phone.getByRole('button', { name: 'Thursday, 14 January 2027' })).toBeDisabled()
  await phone.getByRole('button', { name: 'Wednesday, 3 February 2027' }).click()
  await expect(phone.getByText('03 Feb, 27')).toBeVisible()
  await expect(phone.getByRole('button', { name: '11:59 PM' })).toBeVisible()

  // Each row goes on from the time the row before has set: 11 + 1 is 12, then only the half
  // changes, then 12 + 5 comes round to 5.
  for (const [hoursOn, half, shown] of [
    [1, 'AM', '12:59 AM'],
    [0, 'PM', '12:59 PM'],
    [5, 'PM', '05:59 PM'],
  ] as const) {
    await setTime(phone, hoursOn, half)
    await expect(phone.getByRole('button', { name: shown })).toBeVisible()
  }

  await phone.getByRole('button', { name: 'Done' }).click()
  // A time set on the wheels carries the seconds of the fixed clock, 07, whereas the untouched
  // default ends at 59.
  expect(await sentUntilLeft()).toEqual(toHost(epoch('2027-02-03T17:59:07')))
})

test('the back arrow tells the host that nothing was chosen', async ({ page }) => {
  const { phone, sentUntilLeft } = await openCalendar(page)
  await phone.getByRole('button', { name: 'Back' }).click()
  expect(await sentUntilLeft()).toEqual(toHost('null'))
})

test("the phone's back key closes the wheels first, then leaves without a choice", async ({
  page,
}) => {
  const { phone, host, sentUntilLeft } = await openCalendar(page)
  await phone.getByRole('button', { name: /edit time/ }).click()
  await expect(phone.getByRole('dialog')).toBeVisible()
  await host.back()
  await expect(phone.getByRole('dialog')).toHaveCount(0)
  // The first press may close the wheels only; the module has to be still open.
  expect(await host.modulesLeft()).toBe(0)
  await host.back()
  expect(await sentUntilLeft()).toEqual(toHost('null'))
})

test('twenty years of days are at hand, by finger and by keyboard', async ({ page }) => {
  const { phone, sentUntilLeft } = await openCalendar(page)
  const lastDay = phone.getByRole('button', { name: 'Tuesday, 1 January 2047' })
  // Goes to the end of the list first, where the last day that can be chosen stands.
  await phone.getByRole('group', { name: 'Calendar' }).evaluate(list => {
    list.scrollTop = list.scrollHeight
  })
  await lastDay.click()
  await expect(phone.getByText('01 Jan, 47')).toBeVisible()

  await page.keyboard.press('ArrowRight')
  // No day follows this one, so the arrow key leaves the focus where it is.
  await expect(lastDay).toBeFocused()
  await page.keyboard.press('PageUp')
  await expect(phone.getByRole('button', { name: 'Saturday, 1 December 2046' })).toBeFocused()
  // Enter chooses the focused day, Tab moves on to the button that finishes, and the second Enter
  // presses it.
  await page.keyboard.press('Enter')
  await page.keyboard.press('Tab')
  await page.keyboard.press('Enter')
  expect(await sentUntilLeft()).toEqual(toHost(epoch('2046-12-01T23:59:59')))
})
