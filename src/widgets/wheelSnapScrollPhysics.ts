/** Slower releases, in pixels a second, settle on the nearest item. */
const FLING_VELOCITY = 50

/** A released wheel comes to rest on a whole item, after a fling `step` items further on. */
export class WheelSnapScrollPhysics {
  static readonly itemExtent = 40

  constructor(readonly step: number) {}

  /** The item to rest on. Offset in pixels; velocity in pixels a second, towards later items. */
  restingItem(offset: number, velocity: number): number {
    const flung = Math.abs(velocity) > FLING_VELOCITY ? Math.sign(velocity) * this.step : 0
    return Math.round(offset / WheelSnapScrollPhysics.itemExtent + flung)
  }
}
