/** "5 hrs : 30 min", as the service writes it. */
export function parseDurationSeconds(text: string): number {
  const [hours = 0, minutes = 0] = text.split(':').map(part => Number.parseInt(part, 10) || 0)
  return hours * 3600 + minutes * 60
}

export function formatDuration(seconds: number): string {
  return `${Math.floor(seconds / 3600)} hrs : ${Math.floor((seconds % 3600) / 60)} min`
}

/** "12 hrs : 05 mins" becomes "(12h:5m)". */
export function compactDuration(text: string): string {
  if (!text) return ''
  const short = text.replaceAll('hrs', 'h').replaceAll('mins', 'm').replaceAll(' ', '')
  return `(${short.replace(/\b0(?=\d)/g, '')})`
}
