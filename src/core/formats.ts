const wholeNumber = new Intl.NumberFormat('en-US', {
  maximumFractionDigits: 0,
  signDisplay: 'negative',
})

/** The ledger's way, in groups of three: 1,234,567. Others put the "₹" before it. */
export const formatAmountWithCommas = (amount: number): string => wholeNumber.format(amount)

/** The marketplace's way: 12,34,567. Shorter numbers get zeros before them. */
export const formatIndianNumber = (value: number, leastDigits = 1): string =>
  indianNumber.format(value).padStart(leastDigits, '0')

const indianNumber = new Intl.NumberFormat('en-IN', {
  maximumFractionDigits: 0,
  signDisplay: 'negative',
})

const rupeeUnits = [
  { size: 1e3, name: 'हज़ार' },
  { size: 1e5, name: 'लाख' },
  { size: 1e7, name: 'करोड़' },
]

/** An amount in words: ₹ 12.5 लाख. */
export function formatCompactRupees(amount: number): string {
  const rupees = Math.round(amount)
  if (rupees < 1000) return `₹ ${rupees}`
  const counts = rupeeUnits.map(({ size }) => Math.round((rupees / size) * 100) / 100)
  const unit = counts.findIndex((count, i) => count < 100 || i === rupeeUnits.length - 1)
  return `₹ ${counts[unit]!.toLocaleString('en-IN')} ${rupeeUnits[unit]!.name}`
}

export const formatDistanceValue = (km: number | null): string => (km === null ? '-' : `${km}KM`)

/** A speed as the services write it, such as "80.0"; nothing when it is no number. */
export function formatSpeed(speed: string | null): string | null {
  const kmph = Math.round(Number.parseFloat(speed ?? ''))
  return Number.isNaN(kmph) ? null : `${kmph} kmph`
}

/** 1 truck, 2 trucks. */
export const formatCount = (count: number, one: string, many = `${one}s`): string =>
  `${count} ${count === 1 ? one : many}`
