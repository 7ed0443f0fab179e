import type { ZiweiChartData } from '@/services/prompts/ziweiChart'
import { getColour } from '@/ui/tint'
import { type Hue, hueLabel, hueText } from '@/utils/hues'

type Palace = ZiweiChartData['palaces'][number]

/**
 * Grid cells of the palaces, which `ZiweiChartSchema` sorts by branch, 子 first: clockwise, starting in the bottom row
 * beside the right corner.
 */
const PLACES: readonly (readonly [row: number, column: number])[] = [
  [4, 3],
  [4, 2],
  [4, 1],
  [3, 1],
  [2, 1],
  [1, 1],
  [1, 2],
  [1, 3],
  [1, 4],
  [2, 4],
  [3, 4],
  [4, 4],
]

/** The twelve palaces, with the birth data in the middle. */
export const PalaceRing = ({ chart: { palaces, wuXingJu, basicInfo } }: { chart: ZiweiChartData }) => (
  <section className="mx-auto mt-6 grid max-w-[400px] auto-rows-[minmax(5.5rem,auto)] grid-cols-4 gap-px border border-line bg-line">
    {palaces.map((palace, index) => {
      const [gridRow, gridColumn] = PLACES[index]!
      return <PalaceCell key={palace.zhi} palace={palace} place={{ gridRow, gridColumn }} />
    })}
    <div className="col-span-2 col-start-2 row-span-2 row-start-2 grid place-content-center gap-3 bg-ground p-2 text-center">
      <p className="font-display text-figure">{wuXingJu}</p>
      <Words className="text-small" text={basicInfo.lunarDate} />
      <Words className="text-label" text={basicInfo.bazi} />
    </div>
  </section>
)

/** Breaks lines only at spaces. */
const Words = ({ text, className }: { text: string; className: string }) => (
  <p className={`flex flex-wrap justify-center gap-x-[0.4em] text-soft ${className}`}>
    {text.split(' ').map((word, index) => (
      <span key={index}>{word}</span>
    ))}
  </p>
)

type PalaceCellProps = { palace: Palace; place: { gridRow: number; gridColumn: number } }

const PalaceCell = ({ palace: { name, gan, zhi, stars, siHua, isMingGong }, place }: PalaceCellProps) => {
  const lifeColours = isMingGong ? hueLabel('purple') : undefined
  return (
    <article className="flex min-w-0 flex-col bg-ground" style={place}>
      <div className="flex flex-1 flex-col px-1.5 py-1 text-micro" style={{ background: lifeColours?.bgColor }}>
        <h2 className="flex flex-wrap justify-between gap-x-1 text-label" style={{ color: lifeColours?.color }}>
          {name}
          <small className="text-faint text-micro">
            {gan}
            {zhi}
          </small>
        </h2>
        <ul className="mt-1">
          {stars.map((star, index) => (
            <li key={index} className="flex flex-wrap justify-between gap-x-1" style={{ color: getStarColour(star) }}>
              {star.name}
              <span className="text-faint">{star.level}</span>
            </li>
          ))}
        </ul>
        {siHua && (
          <p className="mt-auto pt-1" style={{ color: hueText('amber') }}>
            {siHua}
          </p>
        )}
      </div>
    </article>
  )
}

const STAR_HUES: Readonly<Record<string, Hue>> = { major: 'rose', minor: 'amber', lucky: 'emerald' }

const getStarColour = ({ type }: Palace['stars'][number]) => {
  const hue = STAR_HUES[type]
  return hue ? hueText(hue) : getColour(type === 'unlucky' ? 'faint' : 'soft')
}
