import { useId } from 'react'
import type { FrequencyBand } from './dayEnergy'
import { CHART, stackWaves } from './waveAreas'

/** Appended to a colour such as #60a5fa: an opacity of 22 %. */
const LIGHT = '38'

/**
 * The frequency bands as stacked waves, with the lowest frequency at the bottom. Each area reaches down to the base, so
 * the upper ones are rendered first, and the lower ones cover them.
 */
export function ChakraFrequencyChart({ bands }: { bands: readonly FrequencyBand[] }) {
  const id = useId()
  const waves = stackWaves(bands.map(({ pct }) => pct))
  return (
    <>
      <svg
        viewBox={`0 0 ${CHART.width} ${CHART.height}`}
        preserveAspectRatio="none"
        className="block h-[130px] w-full rounded-control bg-white/2"
        aria-hidden
      >
        {bands
          .map(({ id: band, color }, index) => (
            <g key={band}>
              <linearGradient id={`${id}${band}`}>
                <stop offset="0" stopColor={color} stopOpacity="0.12" />
                <stop offset="0.55" stopColor={color} stopOpacity="0.22" />
                <stop offset="1" stopColor={color} stopOpacity="0.14" />
              </linearGradient>
              <path d={waves[index]!.path} fill="var(--color-ground)" />
              <path d={waves[index]!.path} fill={`url(#${id}${band})`} stroke="#fff" strokeOpacity="0.08" />
            </g>
          ))
          .reverse()}
      </svg>
      <ul className="mt-4 grid grid-cols-2 gap-x-6 gap-y-2 text-small large-text:grid-cols-1">
        {bands.map(({ id: band, label, color, pct }) => (
          <li key={band} className="flex items-center gap-2">
            <i
              className="size-2.5 flex-none rounded-full border"
              style={{ borderColor: color, background: `${color}${LIGHT}` }}
            />
            <span className="flex-1 text-soft">{label}</span>
            <span className="nums">{Math.round(pct)}%</span>
          </li>
        ))}
      </ul>
    </>
  )
}
