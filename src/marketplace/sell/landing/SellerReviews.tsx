import { useHolderState, useOwn } from '../../../toolkit/scope'
import { useOpened } from '../../../toolkit/useOpened'
import { RemoteImage } from '../../../widgets/RemoteImage'
import { Spinner } from '../../../widgets/Spinner'
import type { SellerReview } from '../../api/sellerListings'
import customer from '../../assets/images/customer_image_review.svg'
import star from '../../assets/images/review_star.svg'
import { SellerReviewsStore } from '../sellerStores'

/** What earlier sellers say, for an owner who offers no truck yet. */
export function SellerReviews() {
  const reviews = useOwn(() => new SellerReviewsStore())
  const state = useHolderState(reviews)
  useOpened(() => reviews.send())
  if (state.kind === 'SellerReviewsLoading')
    return <Spinner className="mx-auto my-32 size-36 text-white" />
  if (state.kind !== 'SellerReviewsLoaded' || state.data.length === 0) return null
  return (
    <section className="pt-32 text-white">
      <h2 className="medium-16">जानिये सीधा ग्राहकों से</h2>
      <ul className="no-scrollbar -mx-16 mt-8 flex gap-12 overflow-x-auto px-16">
        {state.data.map((review, i) => (
          <SellerReviewCard key={String(i)} review={review} />
        ))}
      </ul>
    </section>
  )
}

const SellerReviewCard = ({ review }: { review: SellerReview }) => (
  <li className="flex w-250 shrink-0 flex-col gap-8 rounded-12 bg-[#2572cb] p-16">
    <p role="img" aria-label={`${review.rating} stars`} className="flex min-h-20 gap-4">
      {Array.from({ length: review.rating }, (_, i) => (
        <img key={String(i)} src={star} alt="" className="size-20" />
      ))}
    </p>
    <h3 className="medium-16">{review.experience}</h3>
    <p className="regular-14 min-h-88 grow">{review.review}</p>
    <div className="flex items-center gap-12">
      {review.image ? (
        <RemoteImage
          address={review.image}
          alt=""
          width={40}
          height={40}
          fit="cover"
          className="rounded-full"
          error={<img src={customer} alt="" />}
        />
      ) : (
        <img src={customer} alt="" className="size-40" />
      )}
      <p className="min-w-0">
        <span className="medium-16 block truncate">{review.sold_by}</span>
        <span className="regular-14 block truncate">{review.vhl_sold}</span>
      </p>
    </div>
  </li>
)
