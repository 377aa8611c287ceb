/*
 * Lets the owner check and correct a name and a phone number. No copy of them is kept here: the
 * caller owns `contact`, and each edit hands it a whole new object in which one field is replaced
 * and the other carried over.
 */
import { type ReactNode, useId } from 'react'
import { FilteredInput } from '../../widgets/FilteredInput'
import { PhoneNumberField } from '../../widgets/PhoneNumberField'

export type ContactDetails = { name: string; phone: string }

type ContactFieldsProps = {
  contact: ContactDetails
  onChanged: (contact: ContactDetails) => void
}

/** Whom to call, and where. */
export function ContactFields({ contact, onChanged }: ContactFieldsProps) {
  return (
    <>
      <h2 className="medium-16">कृपया आपकी संपर्क जानकारी कन्फर्म करें</h2>
      <Labelled label="मालिक का नाम">
        {id => (
          <FilteredInput
            id={id}
            value={contact.name}
            onChanged={name => onChanged({ ...contact, name })}
            placeholder="Enter Name"
            autoComplete="name"
          />
        )}
      </Labelled>
      <Labelled label="फ़ोन नंबर">
        {id => (
          <PhoneNumberField
            id={id}
            value={contact.phone}
            onChanged={phone => onChanged({ ...contact, phone })}
            placeholder="Enter Phone Number"
          />
        )}
      </Labelled>
    </>
  )
}

/**
 * Ties a label to its input, so that a tap on the label focuses it. The children are a function
 * because the input needs the same generated id, which also stays unique when several fields are
 * on one page.
 */
function Labelled({ label, children }: { label: string; children: (id: string) => ReactNode }) {
  const id = useId()
  return (
    <div className="flex flex-col gap-4">
      <label htmlFor={id} className="regular-14 text-muted">
        {label}
      </label>
      {children(id)}
    </div>
  )
}
