import { type ComponentType, type ReactNode, useContext, useState } from 'react'
import { StandInContext } from './moduleHost'
import { useOpened } from './useOpened'

/** By then the first screen has what it needs. */
const AHEAD_MS = 3000

/**
 * A screen whose script comes after that of its module, which then opens sooner. It comes soon after
 * the start, or at once when the owner opens the screen.
 *
 *     const SettleScreen = lateScreen(async () => (await import('./SettleScreen')).SettleScreen)
 */
export function lateScreen<Props extends object>(
  load: () => Promise<ComponentType<Props>>,
): (props: Props) => ReactNode {
  const script = new LateScript(load)
  setTimeout(() => globalThis.requestIdleCallback?.(() => script.come().catch(() => {})), AHEAD_MS)
  return props => <WhenThere script={script} props={props} />
}

class LateScript<Props> {
  Screen?: ComponentType<Props>

  constructor(private readonly load: () => Promise<ComponentType<Props>>) {}

  async come(): Promise<void> {
    this.Screen ??= await this.load()
  }
}

type WhenThereProps<Props> = { script: LateScript<Props>; props: Props }

function WhenThere<Props extends object>({ script, props }: WhenThereProps<Props>) {
  const { waiting, failed } = useContext(StandInContext)
  const [hasFailed, setFailed] = useState(false)
  const [, setThere] = useState(script.Screen !== undefined)
  function open() {
    setFailed(false)
    script.come().then(
      () => setThere(true),
      () => setFailed(true),
    )
  }
  useOpened(open)
  const { Screen } = script
  if (Screen) return <Screen {...props} />
  return hasFailed ? failed(open) : waiting
}
