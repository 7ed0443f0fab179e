import { Fish } from 'lucide-react'
import type { CSSProperties } from 'react'
import { Chip } from '@/ui/measures'
import { FishIcon } from './fishingArt'
import type { FishingLake } from './fishingCatalogue'
import { getDepthColor } from './fishingColors'
import type { CastView } from './fishingController'
import type { NewCatch } from './fishingRules'
import { FISH_RARITY_COLORS, FISH_RARITY_LABELS } from './fishRarities'
import './fishing.css'

/** The water, with the result of the last cast. */
export function FishingScene({ lake, cast }: { lake: FishingLake | undefined; cast: CastView }) {
  return (
    <section
      aria-label="水面"
      className="relative isolate mx-auto grid max-w-[384px] grid-cols-[minmax(0,1fr)] *:[grid-area:1/1]"
    >
      <Water levelReq={lake?.levelReq} />
      {/* Gives the water its usual shape; large text can make it higher. */}
      <div className="aspect-4/3 min-h-[220px] w-full self-start" />
      <div className="grid grid-cols-[minmax(0,1fr)] grid-rows-[auto_1fr] p-3">
        <span className="justify-self-end text-label text-soft">{lake?.name ?? '请选择水域'}</span>
        {/* The padding keeps the text above the waves. */}
        <div role="status" className="grid place-content-center justify-items-center gap-1 pb-[30%] text-center">
          <CastOutcome cast={cast} />
        </div>
      </div>
    </section>
  )
}

/** The keys keep React from reusing the element of the last outcome, so that each one fades in. */
function CastOutcome({ cast: { isPending, caught, missed } }: { cast: CastView }) {
  if (isPending) {
    return (
      <div key="pending" className="fishing-float grid justify-items-center gap-3">
        <span className="grid size-16 place-content-center rounded-full bg-raised text-[28px]">🎣</span>
        静待鱼儿上钩...
      </div>
    )
  }
  if (caught) return <CaughtFish caught={caught} />
  if (missed) {
    return (
      <div key="missed" className="transition-opacity duration-300 starting:opacity-0">
        <p className="text-[44px] leading-tight opacity-70 grayscale">{missed.emoji}</p>
        <p className="font-display text-heading">{missed.title}</p>
        <p className="text-small text-soft">{missed.message}</p>
      </div>
    )
  }
  return (
    <>
      <Fish size={40} className="text-faint" />
      <p className="text-small text-soft">点击下方按钮抛竿</p>
    </>
  )
}

const CaughtFish = ({ caught: { name, rarity, icon, emoji, price, exp } }: { caught: NewCatch }) => (
  <div className="flex flex-wrap items-center justify-center gap-x-4 gap-y-2 transition-[transform,opacity] duration-300 starting:scale-75 starting:opacity-0">
    {icon ? (
      <FishIcon icon={icon} rarity={rarity} size={72} />
    ) : (
      <span className="text-[60px] leading-tight">{emoji ?? '🎣'}</span>
    )}
    <span className="grid text-left large-text:justify-items-center">
      <strong className="font-display font-semibold text-title" style={{ color: FISH_RARITY_COLORS[rarity] }}>
        {name}
      </strong>
      <span className="text-label text-soft">{FISH_RARITY_LABELS[rarity]}</span>
      <span className="nums mt-2 flex flex-wrap gap-2 large-text:justify-center">
        <Chip tint="ochre">可卖 {price} 💰</Chip>
        <Chip tint="azure">+{exp} XP</Chip>
      </span>
    </span>
  </div>
)

/**
 * From back to front. `level` is measured from the top and `drift` to the right, in percent of the water's height and
 * width. A wave is as long as its drift, so that the loop is seamless.
 */
const WAVES = [
  { level: 70, drift: -30, seconds: 10, opacity: 0.22 },
  { level: 78, drift: 24, seconds: 12, opacity: 0.18 },
  { level: 60, drift: -20, seconds: 9, isLine: true },
]

/** The SVG path of a wave line, which exceeds the width of the water by one wave on each side. */
function toWavePath(level: number, wavelength: number) {
  const count = Math.ceil(100 / wavelength) + 2
  const wave = `q${wavelength / 4} -5 ${wavelength / 2} 0t${wavelength / 2} 0`
  return `M${-wavelength} ${level}${wave.repeat(count)}`
}

function Water({ levelReq }: { levelReq: number | undefined }) {
  const color = (alpha: number) => getDepthColor(levelReq, alpha)
  return (
    <div className="absolute inset-0 -z-10 overflow-hidden rounded-panel border border-line bg-surface" aria-hidden>
      <div
        className="fishing-depth absolute inset-0"
        style={{
          background: `radial-gradient(120% 100% at 30% 10%, ${color(0.22)}, ${color(0.1)} 45%, transparent 75%),
            linear-gradient(135deg, ${color(0.14)}, transparent 55%)`,
        }}
      />
      {WAVES.map(({ level, drift, seconds, opacity, isLine }) => {
        const crest = toWavePath(level, Math.abs(drift))
        return (
          <svg
            key={level}
            viewBox="0 0 100 100"
            preserveAspectRatio="none"
            className="fishing-wave absolute inset-0 size-full overflow-visible"
            style={{ '--drift': `${drift}%`, '--duration': `${seconds}s` } as CSSProperties}
            aria-hidden
          >
            {isLine ? (
              <path d={crest} fill="none" stroke="white" strokeOpacity="0.16" vectorEffect="non-scaling-stroke" />
            ) : (
              <path d={`${crest}V100H${-Math.abs(drift)}Z`} fill={color(0.35)} opacity={opacity} />
            )}
          </svg>
        )
      })}
    </div>
  )
}
