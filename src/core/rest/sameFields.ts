/** Whether two records of one kind hold the same values. */
export function sameFields<T extends object>(a: T | null, b: T | null): boolean {
  if (!a || !b) return a === b
  return Object.keys(a).every(key => Object.is(a[key as keyof T], b[key as keyof T]))
}
