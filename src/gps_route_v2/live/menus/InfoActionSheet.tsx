import type { ReactNode } from 'react'
import { usePage } from '../../../toolkit/navigator'
import { AppButton } from '../../../widgets/AppButton'
import { PictureSheet } from '../../../widgets/PictureSheet'

/** A message about the truck. Each of its buttons closes the sheet. */
export function InfoActionSheet({
  picture,
  title,
  message,
  button,
  onButton,
  goBack,
}: {
  /** 50 × 50. */
  picture: ReactNode
  title: string
  message: string
  button: string
  onButton?: () => void
  /** The label of a second button that only closes. */
  goBack?: string
}) {
  const page = usePage()
  return (
    <PictureSheet badge={picture} title={title} text={message}>
      {goBack && <AppButton.outlined label={goBack} onTap={() => page.close()} />}
      <AppButton.filled
        label={button}
        onTap={() => {
          page.close()
          onButton?.()
        }}
      />
    </PictureSheet>
  )
}
