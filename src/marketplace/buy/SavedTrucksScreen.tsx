import { AppBar } from '../../widgets/AppBar'
import { PageFrame } from '../../widgets/PageFrame'
import { NotificationBell } from '../bell/NotificationBell'
import type { TabPageProps } from '../routes'

export function SavedTrucksScreen({ bottomBar }: TabPageProps) {
  return (
    <PageFrame
      appBar={
        <AppBar title="बाज़ार">
          <NotificationBell />
        </AppBar>
      }
      footer={bottomBar}
    >
      <p className="medium-16 flex min-h-full items-center justify-center p-24 text-center">
        This part of the app is not built yet.
      </p>
    </PageFrame>
  )
}
