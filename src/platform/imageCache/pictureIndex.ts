import type { Database } from '@sqlite.org/sqlite-wasm'

/** Knows the pictures on disk. Past `limit` bytes those leave that were not used for longest. */
export class PictureIndex {
  constructor(
    private readonly db: Database,
    private readonly limit: number,
  ) {
    db.exec(`CREATE TABLE IF NOT EXISTS pictures (
      address TEXT PRIMARY KEY,
      size INTEGER NOT NULL,
      last_use INTEGER NOT NULL,
      fresh_until INTEGER NOT NULL
    ) WITHOUT ROWID`)
  }

  /** Takes a picture in and gives the addresses of those that leave for it. Times are epoch milliseconds. */
  add(address: string, size: number, freshUntil: number, now = Date.now()): string[] {
    this.#distrustFuture(now)
    this.db.exec({
      sql: 'INSERT OR REPLACE INTO pictures VALUES (?, ?, ?, ?)',
      bind: [address, size, now, freshUntil],
    })
    return this.shrinkTo(this.limit)
  }

  /** Notes that a picture was shown, and tells whether a new copy is due. */
  use(address: string, now = Date.now()): 'fresh' | 'stale' {
    this.#distrustFuture(now)
    const freshUntil = this.db.selectValue(
      'UPDATE pictures SET last_use = ? WHERE address = ? RETURNING fresh_until',
      [now, address],
    )
    return Number(freshUntil ?? 0) > now ? 'fresh' : 'stale'
  }

  has(address: string): boolean {
    return !!this.db.selectValue('SELECT 1 FROM pictures WHERE address = ?', address)
  }

  remove(address: string): void {
    this.db.exec({ sql: 'DELETE FROM pictures WHERE address = ?', bind: [address] })
  }

  /** Bytes of all pictures together. */
  get size(): number {
    return Number(this.db.selectValue('SELECT total(size) FROM pictures'))
  }

  /** Times that were noted while the phone's clock was ahead would keep a picture for ever. */
  #distrustFuture(now: number) {
    const sql = 'UPDATE pictures SET last_use = 0, fresh_until = 0 WHERE last_use > ?'
    this.db.exec({ sql, bind: [now] })
  }

  /** Gives the addresses of the pictures that leave. */
  shrinkTo(bytes: number): string[] {
    return this.db.selectValues(
      `DELETE FROM pictures WHERE address IN (
        SELECT address FROM (
          SELECT address, sum(size) OVER (ORDER BY last_use DESC, address) AS total FROM pictures
        ) WHERE total > ?
      ) RETURNING address`,
      [bytes],
    ) as string[]
  }
}
