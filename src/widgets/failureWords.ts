const english = {
  retry: 'Retry',
  failed: 'Some error occurred!',
  offline: 'You are offline. Please check your internet connection.',
  silent: 'The service does not answer. Please try again.',
  outdated: 'The list could not be loaded again.',
  maybeDone: 'No answer came, but it may be done. Please check before you try again.',
  noDialler: "The phone can't call this number:",
  noNumber: 'There is no number to call',
}
export type FailureWords = typeof english

/** What the owner is told when something goes wrong. */
export let failureWords = english

/** A module in another language says it in its own words while it is open. */
export function sayFailuresAs(words: FailureWords, closed: AbortSignal): void {
  if (closed.aborted) return // its script came when another module was open
  failureWords = words
  closed.addEventListener('abort', () => {
    failureWords = english
  })
}
