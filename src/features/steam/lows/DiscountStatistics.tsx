import { Collapsible } from '@/ui/Collapsible'
import { SelectField } from '@/ui/fields'
import { useStored } from '@/ui/hooks/useStored'
import { Bar } from '@/ui/measures'
import { LongRows, Rows } from '@/ui/rows'
import { asPublisherOptions, type GamePublisher, getAverageDays, getFirstDiscountDays, listRates } from './trackedGames'
import { customRates, trackedGames } from './trackerStore'

type DiscountStatisticsProps = {
  publishers: readonly GamePublisher[]
  analysed: GamePublisher | undefined
  onAnalyse: (id: string) => void
}

/** The number of days at which a bar is full. */
const AVERAGE_SCALE = 800
const FIRST_DISCOUNT_SCALE = 500

/** How many days after their release the games of a publisher get discounts. */
export function DiscountStatistics({ publishers, analysed, onAnalyse }: DiscountStatisticsProps) {
  const games = useStored(trackedGames).filter(({ publisherId }) => publisherId === analysed?.id)
  const rates = listRates(useStored(customRates))
  const firstDiscounts = getFirstDiscountDays(games)
  return (
    <>
      <div className="mt-6">
        <SelectField
          label="分析供应商数据"
          value={analysed?.id ?? ''}
          options={asPublisherOptions(publishers)}
          onChange={onAnalyse}
        />
      </div>
      <Collapsible
        title={
          <>
            <span className="font-normal font-sans">{analysed?.name ?? '未知'}</span> · 折扣平均天数
          </>
        }
      >
        <Rows as="ul">
          {rates.map((rate) => (
            <DaysRow key={rate} name={rate} days={getAverageDays(games, rate)} scale={AVERAGE_SCALE} zeroText="-" />
          ))}
        </Rows>
        {games.length === 0 && <p className="mt-4 text-faint text-small">暂无数据</p>}
      </Collapsible>
      {firstDiscounts.length > 0 && (
        <Collapsible title="游戏首次打折天数 (离上市)">
          <LongRows
            items={firstDiscounts}
            draw={({ id, name, days }) => <DaysRow key={id} name={name} days={days} scale={FIRST_DISCOUNT_SCALE} />}
          />
        </Collapsible>
      )}
    </>
  )
}

type DaysRowProps = {
  name: string
  days: number
  scale: number
  /** Replaces "0 天". */
  zeroText?: string
}

const DaysRow = ({ name, days, scale, zeroText = '0 天' }: DaysRowProps) => (
  <li className="py-3">
    <p className="mb-2 flex justify-between gap-3 text-small">
      <span className="min-w-0 truncate">{name}</span>
      <span className="nums flex-none text-soft">{days === 0 ? zeroText : `${days} 天`}</span>
    </p>
    <Bar percent={(days / scale) * 100} tint="azure" label={name} />
  </li>
)
