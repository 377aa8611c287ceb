const LONGEST_SLEEP_MS = 5000

/** A command to the truck that counts only once the truck confirms it. */
export class PendingCommand {
  #expiresAt = 0
  #timer?: ReturnType<typeof setTimeout>

  constructor(
    readonly patienceMs: number,
    private readonly onTimedOut: () => void,
  ) {}

  get isPending(): boolean {
    return this.#expiresAt > 0
  }

  /** Milliseconds until the command counts as lost. */
  get remainingMs(): number {
    return Math.max(0, this.#expiresAt - Date.now())
  }

  /** Takes the place of an earlier command. */
  start(sentAt = Date.now()): void {
    this.#expiresAt = sentAt + this.patienceMs
    this.#watch()
  }

  /** The command was confirmed, refused or given up. */
  end(): void {
    clearTimeout(this.#timer)
    this.#expiresAt = 0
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
