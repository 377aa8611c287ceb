import { format, isValid, parse } from 'date-fns'

/** Writes a date another way, by the patterns of date-fns; nothing for what is no date. */
export function formatDateText(text: string | null, readAs: string, writeAs: string): string {
  const date = parse(text ?? '', readAs, new Date(0))
  return isValid(date) ? format(date, writeAs) : ''
}
