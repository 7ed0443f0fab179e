import { Button } from '@/ui/buttons'
import { RowText } from '@/ui/rows'
import { formatClock } from '@/utils/days'
import { CastHistory, NoCasts } from '../CastHistory'
import { type TiebanReading, tiebanHistory } from './tiebanReadings'

type TiebanHistoryProps = { onClear: () => void; onClose: () => void; onOpen: (reading: TiebanReading) => void }

export const TiebanHistory = ({ onClear, onClose, onOpen }: TiebanHistoryProps) => (
  <>
    <CastHistory
      list={tiebanHistory}
      title="演算历史"
      clearLabel="清除全部"
      onClear={onClear}
      empty={<NoCasts emblem="数" text="每次推演的条文都会留在这里，可以随时重读。" />}
      draw={(reading) => <PastReading reading={reading} />}
      onOpen={onOpen}
    />
    <div className="mt-6 text-center">
      <Button onClick={onClose}>关闭</Button>
    </div>
  </>
)

const PastReading = ({ reading: { timestamp, results, bazi: birth } }: { reading: TiebanReading }) => (
  <RowText
    note={
      <>
        <span className="block">
          {birth.year}/{birth.month}/{birth.day} {formatClock(birth.hour, birth.minute)}
          {birth.useTrueSolarTime && ' (真太阳时)'}
        </span>
        <span className="flex flex-wrap justify-between gap-x-3">
          <time>{timestamp}</time>
          <span>{results.length}条结果</span>
        </span>
      </>
    }
  >
    {/* The first two lines of the first poem. */}
    <span className="font-display">{results[0]?.poem.split(/(?<=。)/)[0]} ...</span>
  </RowText>
)
