/*
 * Reads picture addresses from the query string and draws a pair of RemoteImage widgets for each,
 * so two users of one address load side by side. Addresses serve as keys, so they should not
 * repeat.
 */
import '../../src/styles.css'
import { createRoot } from 'react-dom/client'
import { RemoteImage } from '../../src/widgets/RemoteImage'

/** Shows each picture that the page's address names in two places: "?picture=…&picture=…". */
const pictures = new URLSearchParams(location.search).getAll('picture')

createRoot(document.getElementById('app')!).render(
  pictures.map(address => (
    <div key={address} className="flex gap-16">
      <Truck address={address} alt="Truck" />
      <Truck address={address} alt="The same truck" />
    </div>
  )),
)

/**
 * Fixes the size and the two fallback texts, so the pair differs only in its alt text.
 */
function Truck(picture: { address: string; alt: string }) {
  return (
    <RemoteImage {...picture} width={64} height={48} placeholder="Loading" error="No picture" />
  )
}
