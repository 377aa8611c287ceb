/*
 * Shows the body types as a grid of two columns, each a checkbox with picture, name and count.
 * FilterCounts supplies the entries, their state and the toggle; this code only draws them.
 */
import { RemoteImage } from '../../../widgets/RemoteImage'
import { FilterCounts } from './FilterCounts'

/**
 * A direct child with the class h-full spans both columns instead of sitting in one cell.
 */
export const BodyTypeGrid = () => (
  <div className="grid grid-cols-2 gap-8 *:[.h-full]:col-span-2">
    <FilterCounts kind="BODY_F" eventName="body">
      {({ text, count, logoUrl }, isOn, onToggle) => (
        <label
          key={text}
          className={`regular-14 relative flex min-w-0 cursor-pointer flex-col items-center gap-4 rounded-8 border p-8 text-center ${isOn ? 'border-brand bg-brand-soft text-brand' : 'border-line'}`}
        >
          <input
            type="checkbox"
            checked={isOn}
            onChange={onToggle}
            className="size-18 self-start accent-brand"
          />
          <RemoteImage address={logoUrl} alt="" width={77} height={48} className="max-w-full" />
          {`${text} (${count})`}
        </label>
      )}
    </FilterCounts>
  </div>
)
