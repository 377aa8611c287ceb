import { ProgressRing } from '../../../widgets/ProgressRing'

const ALL = 10

/** How many details of the truck the seller has come to. */
export const FormProgressRing = ({ count }: { count: number }) => (
  <div className="relative mr-12 flex size-40 shrink-0 items-center justify-center">
    <ProgressRing share={count / ALL} className="absolute inset-0 size-40 text-safe" />
    <span className="medium-12">{`${count}/${ALL}`}</span>
  </div>
)
