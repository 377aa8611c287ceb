/*
 * Fills a page with a picture and the advice to check the internet settings. It has no button and
 * watches nothing itself; whoever shows it also has to take it away.
 */
import noInternetIcon from './assets/icons/no_internet_icon.svg'
import { PageFrame } from './PageFrame'

export function NoInternetView() {
  return (
    <PageFrame>
      <div role="status" className="flex min-h-full flex-col items-center justify-center p-24">
        <img src={noInternetIcon} alt="" className="mb-24 w-160" />
        <p className="semiBold-18 whitespace-pre-line text-center">
          {'Uh Oh!\nInternet connection seems unstable'}
        </p>
        <hr className="my-16 w-full max-w-280 border-line" />
        <p className="regular-14 text-center">Please check your internet settings</p>
      </div>
    </PageFrame>
  )
}
