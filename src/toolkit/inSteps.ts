/** So long a work may keep the page from being drawn. */
const STEP_MS = 6

/**
 * Does a long work that says with `yield` where it may pause, and lets the page be drawn in between.
 * Answers nothing when `end` came first.
 */
export async function inSteps<Result>(
  work: Generator<void, Result>,
  end?: AbortSignal,
): Promise<Result | undefined> {
  let since = -Infinity // pauses after the first piece: the caller may have worked long already
  for (;;) {
    const { done, value } = work.next()
    if (done) return value
    if (performance.now() - since < STEP_MS) continue
    await new Promise(resolve => setTimeout(resolve))
    if (end?.aborted) return undefined
    since = performance.now()
  }
}
