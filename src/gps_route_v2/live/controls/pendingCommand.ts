/** Told when a command never left the phone. */
export const OFFLINE = 'Please check your internet connectivity'
const LONGEST_SLEEP_MS = 5000

/** A command to the truck that counts only once the truck confirms it. */
export class PendingCommand {
  #current?: { expiresAt: number }
  #timer?: ReturnType<typeof setTimeout>

  constructor(
    readonly patienceMs: number,
    private readonly onTimedOut: () => void,
  ) {}

  get isPending(): boolean {
    return this.#current !== undefined
  }

  /** Milliseconds until the command counts as lost. */
  get remainingMs(): number {
    const left = (this.#current?.expiresAt ?? 0) - Date.now()
    return left > this.patienceMs ? 0 : Math.max(0, left) // the phone's clock was set back
  }

  /** Takes the place of an earlier command. The answer tells later whether this one still counts. */
  start(sentAt = Date.now()): () => boolean {
    const started = { expiresAt: sentAt + this.patienceMs }
    this.#current = started
    this.#watch()
    return () => this.#current === started
  }

  /** The command was confirmed, refused or given up. */
  end(): void {
    clearTimeout(this.#timer)
    this.#current = undefined
  }

  /** A sleeping phone holds timers back, so the clock decides. */
  #watch(): void {
    clearTimeout(this.#timer)
    if (this.remainingMs > 0) {
      this.#timer = setTimeout(() => this.#watch(), Math.min(this.remainingMs, LONGEST_SLEEP_MS))
      return
    }
    this.end()
    this.onTimedOut()
  }
}
