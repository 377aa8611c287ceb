import { act as drawn } from 'preact/test-utils'

/** Does a step of a test, and draws all that comes of it. */
export async function act<Result>(step: () => Result | Promise<Result>): Promise<Result> {
  let result!: Result
  await drawn(async () => {
    result = await step()
  })
  await drawn(async () => {}) // what a movement's end or a loaded script has changed
  return result
}
