import './styles.css'
import { MethodChannel } from './core/hostChannel'
import { onNewTexts } from './core/languages'
import { ModuleHost } from './toolkit/moduleHost'
import { AppBar } from './widgets/AppBar'
import { LoadView } from './widgets/LoadView'
import { PageFrame } from './widgets/PageFrame'

const page = MethodChannel.named('PAGE')

/** Where modules are shown. */
export const stage = new ModuleHost(document.getElementById('app')!, {
  leave: () => page.invoke('leaveModule').catch(() => {}),
  waiting: <LoadView />,
  failed: (retry, back) =>
    back ? (
      <PageFrame appBar={<AppBar onBack={back} />}>
        <LoadView onRetry={retry} />
      </PageFrame>
    ) : (
      <LoadView onRetry={retry} />
    ),
})

page.handle('back', () => stage.back())
onNewTexts(() => stage.redraw())
