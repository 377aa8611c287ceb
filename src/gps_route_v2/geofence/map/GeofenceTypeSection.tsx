import { Pencil } from 'lucide-react'
import { useEffect, useRef, useState } from 'react'
import { useNavigator, usePage } from '../../../toolkit/navigator'
import { useHolder, useHolderState } from '../../../toolkit/scope'
import { ChoiceChipWrap } from '../../../widgets/ChoiceChips'
import { CloseableBottomSheet } from '../../../widgets/CloseableBottomSheet'
import { showTransparentBottomSheet } from '../../../widgets/showTransparentBottomSheet'
import { type FenceType, GeofenceEditorController } from '../geofenceEditorController'
import { FieldError } from './FieldError'
import {
  GeofenceLocationTypesController,
  type LocationType,
  OTHER,
  typeNamed,
} from './geofenceLocationTypesController'
import { LabelledField } from './LabelledField'
import { SaveButton } from './SaveButton'

/** What kind of place it is: one of the service's, or the owner's own word. */
export function GeofenceTypeSection({
  savesWithoutType,
  onChosen,
}: {
  /** How often the owner has tried since. */
  savesWithoutType: number
  /** Runs once the choice is drawn. */
  onChosen: () => void
}) {
  const isMissing = savesWithoutType > 0
  const editor = useHolder(GeofenceEditorController)
  const { type: held } = useHolderState(editor)
  const types = useShownTypes()
  const type = typeof held === 'string' ? typeNamed(held, types ?? []) : held
  const navigator = useNavigator()
  const drawn = useRef(held)
  useEffect(() => {
    if (held !== drawn.current) onChosen()
    drawn.current = held
  }, [held, onChosen])

  const choose = (chosen: FenceType) => editor.add({ kind: 'GeofenceTypeChoice', type: chosen })
  const select = (code: string, all: LocationType[]) => {
    if (code !== 'OTHER')
      return choose({ label: all.find(one => one.code === code)!.label, text: null })
    showTransparentBottomSheet(
      navigator,
      <OtherTypeSheet start={type?.text ?? ''} onDone={text => choose({ label: OTHER, text })} />,
    )
  }
  return (
    <section className="px-16">
      <h2 className={`medium-14 mb-8 ${isMissing ? 'text-danger' : 'text-dim'}`}>Location Type</h2>
      {types ? (
        <ChoiceChipWrap
          label="Location Type"
          options={types.map(({ code, label }) => ({
            key: code,
            label: code === 'OTHER' && type?.text ? <OwnWord text={type.text} /> : label,
          }))}
          selected={
            types.find(({ code, label }) =>
              code === 'OTHER' ? type?.label === OTHER : label === type?.label,
            )?.code
          }
          onSelect={code => select(code, types)}
        />
      ) : (
        <div className="flex animate-pulse flex-wrap gap-8">
          {[54, 110, 100, 80, 94, 98, 78, 132, 68].map(width => (
            <span key={width} className="h-40 rounded-6 bg-line" style={{ width }} />
          ))}
        </div>
      )}
      {isMissing && <FieldError key={savesWithoutType}>Please select a location type</FieldError>}
    </section>
  )
}

/** Nothing while they load. Without the service's list there is still "Other". */
function useShownTypes(): LocationType[] | undefined {
  const loading = useHolderState(useHolder(GeofenceLocationTypesController))
  if (loading.kind === 'GeofenceLocationTypesLoaded') return loading.data
  if (loading.kind === 'GeofenceLocationTypesFailed') return [{ code: 'OTHER', label: OTHER }]
}

const OwnWord = ({ text }: { text: string }) => (
  <>
    <span className="wrap-anywhere">{text}</span> <Pencil size={12} aria-hidden />
  </>
)

function OtherTypeSheet({ start, onDone }: { start: string; onDone: (text: string) => void }) {
  const page = usePage()
  const [text, setText] = useState(start)
  const [error, setError] = useState('')
  return (
    <CloseableBottomSheet>
      <h2 className="semiBold-18 border-b border-line p-16">{OTHER}</h2>
      <LabelledField
        label="Mention the type of geofence"
        value={text}
        onChanged={typed => {
          setText(typed)
          setError(typed.length > 20 ? TOO_LONG : '')
        }}
        error={error}
      />
      <div className="p-16">
        <SaveButton
          label="Continue"
          disabled={error !== ''}
          onTap={() => {
            const typed = text.trim()
            if (!typed) return setError('Enter type for this location')
            page.close()
            onDone(typed)
          }}
        />
      </div>
    </CloseableBottomSheet>
  )
}

const TOO_LONG = 'Type can’t  be more than 20 characters'
