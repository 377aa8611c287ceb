import { Timer } from 'lucide-react'
import { useEffect, useEffectEvent, useState } from 'react'

/** Counts down to 0:00 and calls `onFinished` a second later, unless it is closed before. */
export function CountdownClock({
  minutes,
  seconds,
  finishedText,
  onFinished,
}: {
  minutes: number
  seconds: number
  finishedText: string
  onFinished: () => void
}) {
  const [left, setLeft] = useState(minutes * 60 + seconds)
  const finish = useEffectEvent(onFinished)
  // biome-ignore lint/correctness/useExhaustiveDependencies: one clock for all that is left at the start
  useEffect(() => {
    const end = Date.now() + left * 1000 // a sleeping phone holds ticks back
    const ticks = setInterval(() => {
      const now = Math.round((end - Date.now()) / 1000)
      setLeft(Math.max(0, now))
      if (now >= 0) return
      clearInterval(ticks)
      finish()
    }, 1000)
    return () => clearInterval(ticks)
  }, [])

  const finished = left <= 0
  return (
    <div
      role="timer"
      className={`medium-16 flex min-h-44 items-center justify-center gap-8 rounded-[40px] px-16 ${finished ? 'bg-page text-dim' : 'bg-[#ffeded] text-alert'}`}
    >
      <Timer size={20} aria-hidden />
      {finished ? finishedText : `${twoDigits(Math.floor(left / 60))}:${twoDigits(left % 60)}`}
    </div>
  )
}

const twoDigits = (value: number) => String(value).padStart(2, '0')
