export const TitleCaseText = {
  /** An address as owners read it: "SECTOR 5,NOIDA" becomes "Sector 5, Noida". */
  toTitleCase(text: string): string {
    const words = text.replaceAll(',', ', ').split(' ')
    return words.map(word => word.slice(0, 1).toUpperCase() + word.slice(1).toLowerCase()).join(' ')
  },
}
