/*
 * Tells the owner, with a picture and a line of text, that there are no safety data.
 */
import noDataTruck from './assets/images/no_data_truck.svg'

export function SafetyNoDataView() {
  return (
    <div role="status" className="flex flex-col items-center px-16 pt-130 pb-24 text-center">
      <img src={noDataTruck} alt="" className="h-88 w-180" />
      <p className="bold-20 mt-24">Uh Oh! Data not available</p>
    </div>
  )
}
