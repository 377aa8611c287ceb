// Browsers have it, Node does not. An error that no test expects fails the run.
globalThis.reportError ??= error => {
  queueMicrotask(() => {
    throw error
  })
}

// jsdom moves nothing: every movement is at its end at once.
if ('Element' in globalThis) {
  globalThis.matchMedia ??= () => ({ matches: false }) as MediaQueryList
  Element.prototype.animate = () => {
    const movement = { onfinish: null } as unknown as Animation
    queueMicrotask(() => movement.onfinish?.call(movement, {} as AnimationPlaybackEvent))
    return movement
  }
}
