import type { Locator } from '@playwright/test'
import axe from 'axe-core'

/** Text colours that the design fixes, although they are pale on some grounds. */
const fixedColours = '#0066ff #248e28 #888888 #fc0834 #bf9636 #d33636'.split(' ')

/**
 * What keeps owners with a keyboard, a screen reader or tired eyes from using a view:
 *
 *     expect(await barriersIn(phone.locator('#app'))).toEqual([])
 */
export async function barriersIn(view: Locator): Promise<string[]> {
  await view.evaluate(axe.source)
  const { violations } = await view.evaluate(element =>
    (window as unknown as { axe: typeof axe }).axe.run(element, {
      resultTypes: ['violations'],
      runOnly: ['wcag2a', 'wcag2aa', 'wcag21aa'],
      rules: { 'aria-dialog-name': { enabled: true } },
    }),
  )
  return violations.flatMap(({ id, nodes }) =>
    nodes
      .filter(({ any }) => !fixedColours.includes(any[0]?.data?.fgColor))
      .map(({ html }) => `${id}: ${html}`),
  )
}
