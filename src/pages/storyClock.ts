/** Runs for one story after the other, and can rest. All times are seconds. */
export class StoryClock {
  #length = 0
  #passed = 0
  #startedAt?: number
  #end?: ReturnType<typeof setTimeout>

  constructor(private readonly onOver: () => void) {}

  get remaining(): number {
    return Math.max(0, this.#length - this.#passedNow)
  }

  /** From 0 to 1. */
  get progress(): number {
    return this.#length && Math.min(1, this.#passedNow / this.#length)
  }

  /** Takes it to the beginning of a story, where it rests. */
  set(length: number): void {
    this.rest()
    this.#length = length
    this.#passed = 0
  }

  run(): void {
    if (this.#startedAt !== undefined || this.remaining === 0) return
    this.#startedAt = performance.now()
    this.#end = setTimeout(() => {
      this.rest()
      this.#passed = this.#length
      this.onOver()
    }, this.remaining * 1000)
  }

  rest(): void {
    clearTimeout(this.#end)
    this.#passed = this.#passedNow
    this.#startedAt = undefined
  }

  get #passedNow() {
    if (this.#startedAt === undefined) return this.#passed
    return this.#passed + (performance.now() - this.#startedAt) / 1000
  }
}
