import './styles.css'
import { MethodChannel } from './core/hostChannel'
import { onNewTexts } from './core/languages'
import { ModuleHost } from './toolkit/moduleHost'
import { LoadView } from './widgets/LoadView'

const page = MethodChannel.named('PAGE')

/** Where modules are shown. */
export const stage = new ModuleHost(document.getElementById('app')!, {
  leave: () => page.invoke('leaveModule').catch(() => {}),
  waiting: <LoadView />,
  failed: retry => <LoadView onRetry={retry} />,
})

page.handle('back', () => stage.back())
onNewTexts(() => stage.redraw())
