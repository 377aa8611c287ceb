import './styles.css'
import { MethodChannel } from './core/hostChannel'
import { onNewTexts } from './core/languages'
import { clearStatusBar } from './platform/statusBar'
import { ModuleHost, type ModuleStart } from './toolkit/moduleHost'
import { AppBar } from './widgets/AppBar'
import { LoadView } from './widgets/LoadView'
import { PageFrame } from './widgets/PageFrame'

const page = MethodChannel.named('PAGE')

const stage = new ModuleHost(document.getElementById('app')!, {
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

/** Shows a module. The host may have changed the status bar since the last one. */
export function show(start: ModuleStart): Promise<void> {
  void clearStatusBar()
  return stage.open(start)
}

page.handle('back', () => stage.back())
onNewTexts(() => stage.redraw())
