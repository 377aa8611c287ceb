import * as z from 'zod/mini'

/** `kind`, or `fallback` where the key is absent or null. */
export const orElse = <Kind extends z.ZodMiniType, const Fallback>(
  kind: Kind,
  fallback: Fallback,
) =>
  z.pipe(
    z.nullish(kind),
    z.transform((value: z.output<Kind> | null | undefined) => value ?? fallback),
  )

// Fields of a record. An absent key reads like null.
export const text = orElse(z.string(), null)
export const whole = orElse(z.int(), null)
export const real = orElse(z.number(), null)
export const flag = orElse(z.boolean(), null)
export const untyped = orElse(z.unknown(), null)
export const nested = <Kind extends z.ZodMiniType>(record: Kind) => orElse(record, null)
/** An absent list reads as an empty one. */
export const list = <Kind extends z.ZodMiniType>(item: Kind) =>
  z.pipe(
    z.nullish(z.array(item)),
    z.transform((items: z.output<Kind>[] | null | undefined) => items ?? []),
  )
/** One page of a long list. */
export const page = <Kind extends z.ZodMiniType>(item: Kind) =>
  z.object({
    message: text,
    success: flag,
    serverTime: whole,
    pageNo: whole,
    pageSize: whole,
    totalPages: whole,
    totalCount: whole,
    list: list(item),
  })
/** Read from an answer, but left out when the record is written back. */
export const readOnly = z.readonly

/** The value as its record. One that does not fit is an error that names the field. */
export function read<Answer>(record: z.ZodMiniType<Answer>, value: unknown): Answer {
  const result = z.safeParse(record, value)
  if (result.success) return result.data
  const issue = result.error.issues[0]!
  const expected = 'expected' in issue ? issue.expected : issue.code
  throw new TypeError(`Expected ${expected} at "${issue.path.join('.')}"`)
}

/** A record as JSON text, with all its keys in order. */
export function write<Kind extends z.ZodMiniType>(record: Kind, value: z.input<Kind>): string {
  return writeValue(record, value)
}

function writeValue(schema: z.core.$ZodType, value: any): string {
  if (value === null || value === undefined) return 'null'
  const { def } = (schema as z.core.$ZodTypes)._zod
  switch (def.type) {
    case 'object': {
      const fields = Object.entries(def.shape).filter(([, field]) => !isReadOnly(field))
      const written = fields.map(
        ([key, field]) => `${JSON.stringify(key)}:${writeValue(field, value[key])}`,
      )
      return `{${written.join()}}`
    }
    case 'array':
      return `[${value.map((item: unknown) => writeValue(def.element, item)).join()}]`
    case 'pipe':
      return writeValue(def.in, value)
    case 'nullable':
    case 'optional':
      return writeValue(def.innerType, value)
    case 'number':
      return 'format' in def ? String(value) : realText(value)
    default:
      return JSON.stringify(value)
  }
}

const isReadOnly = (field: z.core.$ZodType) => field._zod.def.type === 'readonly'

/** A real keeps a decimal: "10.0". */
export const realText = (value: number) => (Number.isInteger(value) ? value.toFixed(1) : `${value}`)
