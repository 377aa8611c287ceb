/*
 * Mounts a page with four buttons, each of which opens a bottom sheet with a different kind of
 * content: one that gets blocked, one that grows, a long form, and a row that scrolls sideways.
 * First opens them through one helper and counts how many have closed. The sheets keep their own
 * state, so a sheet opened again starts afresh.
 */
import '../../src/styles.css'
import { useState } from 'react'
import { ModuleHost } from '../../src/toolkit/moduleHost'
import { ModulePages, useNavigator, usePage } from '../../src/toolkit/navigator'
import { AppButton } from '../../src/widgets/AppButton'
import { BlockingLoader } from '../../src/widgets/BlockingLoader'
import { CloseableBottomSheet } from '../../src/widgets/CloseableBottomSheet'
import { FilteredInput } from '../../src/widgets/FilteredInput'
import { PageFrame } from '../../src/widgets/PageFrame'
import { showTransparentBottomSheet } from '../../src/widgets/showTransparentBottomSheet'
import { VideoThumbnailTile } from '../../src/widgets/VideoThumbnailTile'

/**
 * Leaving the module has no app to return to here, so it adds the word Left to the body as a
 * visible sign.
 */
const host = new ModuleHost(document.getElementById('app')!, { leave: () => document.body.append('Left'), waiting: null, failed: () => 'failed' })
// F9 stands in for the back button of a phone.
window.addEventListener('keydown', event => event.key === 'F9' && host.back())
void host.open(async () => <ModulePages first={{ view: <First /> }} />)

function First() {
  const navigator = useNavigator()
  const [closed, setClosed] = useState(0)
  // The count goes up when the result of the sheet resolves, which may be many renders later. The
  // updater form adds to the count of that moment, not to the one seen when the sheet was opened.
  const open = (sheet: React.ReactNode) => void showTransparentBottomSheet(navigator, sheet).result.then(() => setClosed(n => n + 1))
  return (
    <PageFrame>
      <output>{`closed ${closed}`}</output>
      <div className="grid grid-cols-2 gap-8 *:min-h-40 *:text-brand">
        <AppButton label="Blocked" onTap={() => open(<Blocked />)} />
        <AppButton label="Grow" onTap={() => open(<Grow />)} />
        <AppButton label="Form" onTap={() => open(<Form />)} />
        <AppButton label="Wide" onTap={() => open(<Sideways />)} />
      </div>
    </PageFrame>
  )
}
/**
 * Send lays the loader over the sheet for four seconds, then the timer takes it away again.
 */
function Blocked() {
  const [loading, setLoading] = useState(false)
  return (
    <CloseableBottomSheet>
      <div className="p-16"><AppButton.filled label="Send" onTap={() => { setLoading(true); setTimeout(() => setLoading(false), 4000) }} /><p className="h-200">Text</p></div>
      {loading && <BlockingLoader />}
    </CloseableBottomSheet>
  )
}
/**
 * The lines go from 1 to 5 to 9 with More and back to 1 with Less. They come and go at the end, so
 * the index is a stable key.
 */
function Grow() {
  const [n, setN] = useState(1)
  return (
    <CloseableBottomSheet>
      <div className="p-16"><AppButton.filled label="More" onTap={() => setN(n + 4)} /><AppButton.filled label="Less" onTap={() => setN(1)} />{Array.from({ length: n }, (_, i) => <p className="h-50" key={i}>Line {i + 1}</p>)}<b>End</b></div>
    </CloseableBottomSheet>
  )
}
/**
 * All eleven fields share one value: text typed into one appears in the others too.
 */
function Form() {
  const page = usePage()
  const [v, setV] = useState('')
  return (
    <CloseableBottomSheet header={<b className="bg-white p-8">Head</b>}>
      <div className="flex flex-col gap-12 p-16">
        {['a', 'b', 'c', 'd', 'e', 'f', 'g', 'h', 'i', 'j', 'k'].map(p => <FilteredInput key={p} value={v} onChanged={setV} placeholder={p} />)}
        <AppButton.filled label="Save" onTap={() => page.close()} />
      </div>
    </CloseableBottomSheet>
  )
}
/**
 * The boxes may not shrink, so twelve of them overflow the row and it scrolls sideways inside a
 * sheet that itself moves up and down.
 */
function Sideways() {
  return (
    <CloseableBottomSheet>
      <div className="flex gap-8 overflow-x-auto p-16">{Array.from({ length: 12 }, (_, i) => <div className="size-120 shrink-0 bg-brand-soft" key={i}>{i}</div>)}</div>
      <VideoThumbnailTile videoUrl="/static-content/training.mp4" thumbnail="" height={100} width={100} playIconWidth={40} cornerRadius={8} onTap={() => {}} />
    </CloseableBottomSheet>
  )
}
