/** Hides what opens a session, an engine or a stored file. JSON texts stay readable as JSON. */
export function redact(text: string): string {
  return text
    .replace(secretField, '$<field>$<escape>"hidden$<escape>"')
    .replace(secretQuery, '$<name>hidden')
    .replace(presignedQuery, '?hidden')
}

// A JSON text may lie inside another one: its quotes are then escaped, each time once more.
const secretField =
  /(?<!\\)(?<field>(?<escape>\\*)"(?:token|messageText|command|deviceResponse)\k<escape>"\s*:\s*)(?:\k<escape>".*?(?<!\\)(?:\k<escape>\k<escape>\\\\)*\k<escape>"|-?\d[\d.e+-]*)/gis
const secretQuery = /(?<name>(?:[?&]|%3F|%26)token(?:=|%3D))[^\s"'\\&#]*/gi
const presignedQuery = /\?[^\s"'\\?]*?\b(?:Signature|sig)=[^\s"'\\]*/gi
