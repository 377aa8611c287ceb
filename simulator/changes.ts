/** Tells who listens that something has changed. */
export class Changes {
  #listeners = new Set<() => void>()
  #count = 0

  subscribe = (listener: () => void) => {
    this.#listeners.add(listener)
    return () => void this.#listeners.delete(listener)
  }

  count = () => this.#count

  tell(): void {
    this.#count++
    for (const listener of this.#listeners) listener()
  }
}
