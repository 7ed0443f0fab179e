import { useEffect, useEffectEvent, useState } from 'react'
import { Sky } from '@/ui/Sky'

const TICK_MS = 150
const MAX_STEP_PERCENT = 20
const FULL_BAR_MS = 500

/**
 * The splash screen. Meanwhile the app loads its screens, so that the first taps open them at once. The progress is
 * simulated, and takes about two and a half seconds even if everything has loaded earlier.
 */
export function LoadingScreen({ onLoadComplete }: { onLoadComplete: () => void }) {
  const [progress, setProgress] = useState(0)
  const complete = useEffectEvent(onLoadComplete)
  const full = progress === 100

  useEffect(() => {
    if (full) {
      const timer = setTimeout(() => complete(), FULL_BAR_MS)
      return () => clearTimeout(timer)
    }
    const timer = setInterval(
      () => setProgress((current) => Math.min(100, current + Math.random() * MAX_STEP_PERCENT)),
      TICK_MS,
    )
    return () => clearInterval(timer)
  }, [full])

  return (
    // Title and subtitle have the same position as in `index.html`, which shows them until the scripts have loaded.
    <div className="page pt-[38vh] text-center">
      <Sky />
      <h1 className="font-display font-semibold text-display">Solvane</h1>
      <p className="mt-3 text-small text-soft">健康生活玄学指南</p>
      <div className="mx-auto mt-12 h-0.5 w-48 overflow-hidden rounded-full bg-line">
        <div
          role="progressbar"
          aria-label="加载进度"
          aria-valuenow={Math.round(progress)}
          aria-valuemin={0}
          aria-valuemax={100}
          className="h-full origin-left bg-paper transition-transform duration-press"
          style={{ transform: `scaleX(${progress / 100})` }}
        />
      </div>
      <p className="mt-5 text-label text-faint">正在加载...</p>
      <p className="mt-4 flex justify-center gap-2" aria-hidden>
        {[0, 0.2, 0.4].map((delay) => (
          <i
            key={delay}
            className="size-1 animate-breathe rounded-full bg-soft"
            style={{ animationDelay: `${delay}s` }}
          />
        ))}
      </p>
    </div>
  )
}
