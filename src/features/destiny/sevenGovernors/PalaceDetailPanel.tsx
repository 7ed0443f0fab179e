import type { SevenGovernorsReading } from '@/services/prompts/sevenGovernors'
import { bringIntoView } from '@/ui/bringIntoView'
import { Button } from '@/ui/buttons'
import { SectionHead } from '@/ui/PageFrame'
import { Row, Rows, RowText } from '@/ui/rows'

type PalaceDetailPanelProps = { chart: SevenGovernorsReading['chart']; branch: string; onClose: () => void }

/** The stars that stand in a branch. */
export function PalaceDetailPanel({ chart, branch, onClose }: PalaceDetailPanelProps) {
  const palace = chart.palaces.find(({ earthBranch }) => earthBranch === branch)
  const stars = chart.stars.filter((star) => star.palace === branch)
  if (!palace && stars.length === 0) return null
  return (
    <section key={branch} ref={bringIntoView} className="mt-section scroll-my-5">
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
