// Browsers have it, Node does not. An error that no test expects fails the run.
globalThis.reportError ??= error => {
  queueMicrotask(() => {
    throw error
  })
}
