import { Spinner } from '../../widgets/Spinner'

/** In the place of a button, and as high, while its work runs. */
export const ButtonSpinner = () => (
  <div className="flex min-h-48 items-center justify-center">
    <Spinner />
  </div>
)
