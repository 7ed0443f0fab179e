import { bringIntoView } from '@/ui/bringIntoView'
import { Button, Buttons } from '@/ui/buttons'
import { useOnChange } from '@/ui/hooks/useOnChange'
import { announce } from '@/ui/notices'
import { SectionHead } from '@/ui/PageFrame'
import { twoDigits } from '@/utils/numbers'
import type { TiebanReading } from './tiebanReadings'
import { Verse } from './Verse'

type TiebanResultsProps = { reading: TiebanReading; onReset: () => void; onShowHistory: () => void }

export function TiebanResults({ reading: { id, results }, onReset, onShowHistory }: TiebanResultsProps) {
  useOnChange(id, () => announce(`推演结果，共 ${results.length} 条解析`))
  return (
    <section ref={bringIntoView} className="scroll-mt-20 pt-6">
      <SectionHead title="推演结果">
        <span className="text-small text-soft">共 {results.length} 条解析</span>
      </SectionHead>
      <ol>
        {results.map(({ clauseNumber, poem, interpretation }, index) => (
          <li key={clauseNumber} className="border-line border-b py-6 last:border-0">
            <p className="nums flex justify-between text-faint text-label">
              <span className="text-gold">NO.{clauseNumber}</span>
              <span>{twoDigits(index + 1)}</span>
            </p>
            <div className="mt-2">
              <Verse poem={poem} />
            </div>
            <p className="mt-3 text-soft">
              <span className="text-faint">解读:</span> {interpretation}
            </p>
          </li>
        ))}
      </ol>
      <Buttons className="mt-6">
        <Button onClick={onReset}>重新测算</Button>
        <Button onClick={onShowHistory}>查看记录</Button>
      </Buttons>
    </section>
  )
}
