/*
 * Checks how a listing turns into a form and back into a request, and how place text is split.
 */
import { expect, test } from 'vitest'
import { read } from '../../../core/rest/kinds'
import { SellerListing } from '../../api/sellerListings'
import { filledSteps, formOf, orderRequestOf, placeOf } from './sellListingForm'

test('an unfinished listing counts only what it holds, and is written back as it was', () => {
  const form = formOf(
    read(SellerListing, {
      order_id: '9',
      vehicle_no: 'HR55AK4821',
      vehicle_km: '-1',
      vehicle_length: -1,
      price: 450000,
      vehicle_image_url_map: { k1: 'https://a/1', k2: 'https://a/2' },
      user_info: { name: 'null', phone_no: '+91 98765 43210', city: '', state: 'Haryana' },
    }),
  )
  // The -1 values become null, the empty city leaves the location unfilled, and the name "null"
  // becomes empty, so the contact does not count either.
  expect(filledSteps(form)).toEqual(['priceSelected', 'imagesSelected'])
  expect(orderRequestOf(form, 'INCOMPLETE')).toMatchObject({
    brand_id: 'null',
    vehicle_km: '-1',
    vehicle_length: -1,
    price: 450000,
    vehicle_image_keys: ['k1', 'k2'],
    user_info: { name: '', phone_no: '9876543210', city: '', state: 'Haryana' },
    order_status: 'INCOMPLETE',
  })
})

test('a place without a comma is a state without a city', () => {
  expect(placeOf('Pune, Maharashtra')).toEqual({ city: 'Pune', state: 'Maharashtra' })
  // The comma alone decides: the blank after it is trimmed to an empty state, and Pune stays a
  // city.
  expect(placeOf('Pune, ')).toEqual({ city: 'Pune', state: '' })
  expect(placeOf('Goa')).toEqual({ city: '', state: 'Goa' })
})
