import { useState } from 'react'
import { getTrigramLines, TRIGRAMS, type Trigram } from '@/services/catalogue/hexagrams'

/** The eight trigrams in their earliest arrangement (先天), turning around a random number. */
export const Emblem = ({ step }: { step: number }) => (
  <div className="relative mx-auto grid size-52 place-items-center">
    <svg viewBox="-104 -104 208 208" className="absolute inset-0 text-soft" aria-hidden>
      {/* If the whole drawing turned, WebKit wouldn't paint the results that replace it. */}
      <g className="animate-turn">
        <circle r="58" fill="none" stroke="var(--color-line)" />
        {TRIGRAMS.map((trigram) => (
          <path
            key={trigram.number}
            d={getTrigramLines(trigram).map(drawLine).join('')}
            stroke="currentColor"
            strokeWidth="2"
            transform={`rotate(${getAngle(trigram)})`}
          />
        ))}
      </g>
    </svg>
    <RandomNumber key={step} />
  </div>
)

/** The SVG path of a line: whole for yang, broken for yin. Line 0 is nearest to the centre. */
function drawLine(isYang: boolean, line: number) {
  const y = -72 - line * 8
  return isYang ? `M-14 ${y} H14` : `M-14 ${y} H-3M3 ${y} H14`
}

/** In degrees. 乾 is at the top; numbers 2 to 4 follow it to the left, 5 to 8 to the right. */
const getAngle = ({ number }: Trigram) => 45 * (number <= 4 ? 1 - number : number - 4)

/** Only decoration; the reading doesn't use it. */
function RandomNumber() {
  const [number] = useState(() => 1000 + Math.floor(Math.random() * 9000))
  return <span className="font-display text-figure text-gold">{number}</span>
}
