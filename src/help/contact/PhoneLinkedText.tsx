import { callNumber } from '../../widgets/callNumber'

/** Indian numbers as people write them: mobile, landline with its code, toll-free; or with a country's code. */
const phoneNumbers =
  /(?<!\d)((?:\+\d(?:[ .-]?\d){10,12}|(?:91[ .-]?)?[6-9](?:[ .-]?\d){9}|0(?:[ .-]?\d){10}|\(0\d{2,4}\)(?:[ .-]?\d){6,8}|1[89]00(?:[ .-]?\d){6,7})(?!\d))/

/** A text whose phone numbers can be called by a tap. */
export function PhoneLinkedText({ text, className = '' }: { text: string; className?: string }) {
  // Split by a pattern with a group, every second piece is a number.
  return (
    <p className={`whitespace-pre-wrap ${className}`}>
      {text.split(phoneNumbers).map((piece, i) =>
        i % 2 === 0 ? (
          piece
        ) : (
          <button
            key={String(i)}
            type="button"
            className="-my-12 px-2 py-12 whitespace-nowrap text-brand"
            onClick={() => void callNumber(piece)}
          >
            {piece}
          </button>
        ),
      )}
    </p>
  )
}
