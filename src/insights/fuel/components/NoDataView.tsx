/*
 * Tells that there is nothing to show, in a status region that screen readers can announce;
 * callers may replace the explanation, but the heading is fixed.
 */
import { CircleAlert } from 'lucide-react'

type NoDataViewProps = { text?: string }

export function NoDataView({
  text = 'No Data is available for the selected month. Please select a different month',
}: NoDataViewProps) {
  return (
    <div role="status" className="flex flex-col items-center p-24 text-center">
      <CircleAlert size={60} className="text-alert" />
      <p className="semiBold-20 mt-16">No Data Available !</p>
      <p className="regular-16 mt-8 text-balance">{text}</p>
    </div>
  )
}
