import { type PageOpener, usePage } from '../../toolkit/navigator'
import { CloseableBottomSheet } from '../../widgets/CloseableBottomSheet'
import { showTransparentBottomSheet } from '../../widgets/showTransparentBottomSheet'
import { PrimaryActionButton, SecondaryActionButton } from '../actionButtons'

/** Whether the owner says yes. */
export async function showConfirmActionSheet(
  navigator: PageOpener,
  question: string,
): Promise<boolean> {
  const sheet = <ConfirmActionSheet question={question} />
  return (await showTransparentBottomSheet<boolean>(navigator, sheet).result) === true
}

function ConfirmActionSheet({ question }: { question: string }) {
  const page = usePage<boolean>()
  return (
    <CloseableBottomSheet>
      <h2 className="medium-16 px-16 pt-24 text-center">{question}</h2>
      <div className="flex gap-16 p-16">
        <SecondaryActionButton label="No" onTap={() => page.close(false)} />
        <PrimaryActionButton label="Yes" onTap={() => page.close(true)} />
      </div>
    </CloseableBottomSheet>
  )
}
