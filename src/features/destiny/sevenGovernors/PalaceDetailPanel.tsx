/*
 * Shows what a chart holds for one branch: the palace's name in the heading, and the stars as a
 * list. The caller owns the selection, and both the close button and the back handler report to it
 * through `onClose`.
 */
import type { SevenGovernorsReading } from '@/services/prompts/sevenGovernors'
import { Button } from '@/ui/buttons'
import { useBack } from '@/ui/hooks/backStack'
import { SectionHead } from '@/ui/PageFrame'
import { Row, Rows, RowText } from '@/ui/rows'

type PalaceDetailPanelProps = { chart: SevenGovernorsReading['chart']; branch: string; onClose: () => void }

/** The stars in a branch. Sticks to the bottom of the screen, so that another branch can be selected on the wheel. */
export function PalaceDetailPanel({ chart, branch, onClose }: PalaceDetailPanelProps) {
  // Branches are compared as exact strings, so the chart must already be normalised: 酉宫 wouldn't
  // match 酉.
  const palace = chart.palaces.find(({ earthBranch }) => earthBranch === branch)
  const stars = chart.stars.filter((star) => star.palace === branch)
  // A palace without stars still opens, with a note, and so do stars whose branch has no named
  // palace.
  const hasContent = palace !== undefined || stars.length > 0
  // Hooks must run on every render, so this comes before the early return and is told whether the
  // panel has content.
  useBack(hasContent, onClose)
  if (!hasContent) return null
  return (
    <section className="sticky -bottom-section -mx-gutter mt-section -mb-section max-h-[40dvh] overflow-y-auto border-line-strong border-t bg-ground px-gutter pt-3 pb-[calc(12px+env(safe-area-inset-bottom))]">
      <SectionHead title={`${branch}宫 ${palace ? `· ${palace.name}` : ''}`}>
        <Button kind="link" onClick={onClose}>
          ✕ 关闭
        </Button>
      </SectionHead>
      {stars.length === 0 ? (
        <p className="text-soft">此宫暂无星体入驻</p>
      ) : (
        <Rows as="ul">
          {stars.map(({ name, lunarMansion, mansionDegree }, index) => (
            <Row as="li" key={index}>
              <RowText>{name}</RowText>
              {lunarMansion && (
                <span className="nums text-soft">
                  {lunarMansion}宿 {mansionDegree !== undefined && `${mansionDegree}°`}
                </span>
              )}
            </Row>
          ))}
        </Rows>
      )}
    </section>
  )
}
