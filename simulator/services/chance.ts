/** A number from 0 up to 1 that is always the same for the same things. */
export function chance(...things: (string | number)[]): number {
  let hash = 0x811c9dc5
  for (const letter of things.join('|')) {
    hash = Math.imul(hash ^ letter.charCodeAt(0), 0x01000193)
  }
  hash = Math.imul(hash ^ (hash >>> 15), 0x2c1b3c6d)
  hash = Math.imul(hash ^ (hash >>> 12), 0x297a2d39)
  return ((hash ^ (hash >>> 15)) >>> 0) / 2 ** 32
}

export function pick<T>(choices: readonly T[], ...things: (string | number)[]): T {
  return choices[Math.floor(chance(...things) * choices.length)]!
}
