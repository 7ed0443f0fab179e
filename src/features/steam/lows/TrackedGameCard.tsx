import { Check, ChevronDown, ChevronUp, Pencil, Trash2 } from 'lucide-react'
import { IconButton } from '@/ui/buttons'
import { Facts } from '@/ui/Facts'
import { useToday } from '@/ui/hooks/useToday'
import { Chip } from '@/ui/measures'
import { Row, Rows, RowText } from '@/ui/rows'
import {
  daysBetween,
  formatAmount,
  formatDayOrDash,
  getDeepestDiscount,
  getDiscounts,
  getLowestPrice,
  getPriceAt,
  isOwned,
  type TrackedGame,
  toStoredDay,
} from './trackedGames'

type TrackedGameCardProps = {
  game: TrackedGame
  isOpen: boolean
  onToggle: () => void
  onEdit: () => void
  onDelete: () => void
}

export function TrackedGameCard({ game, isOpen, onToggle, onEdit, onDelete }: TrackedGameCardProps) {
  const { name, version, releaseDate, originalPrice, entryPrice } = game
  return (
    <Row as="li" className="flex-wrap gap-y-1">
      <div className="flex min-w-full items-start justify-between gap-2">
        <div className="min-w-0 flex-1 pt-2.5">
          <p className="truncate">{name}</p>
          <p className="mt-1 flex flex-wrap gap-2">
            {isOwned(game) && (
              <Chip tint="jade">
                <Check size={12} /> 已入库
              </Chip>
            )}
            <Chip line wraps>
              {version}
            </Chip>
          </p>
        </div>
        <div className="flex flex-none">
          <IconButton
            icon={isOpen ? ChevronUp : ChevronDown}
            label={isOpen ? `收起${name}` : `展开${name}`}
            aria-expanded={isOpen}
            onClick={onToggle}
          />
          <IconButton icon={Pencil} size={18} label={`编辑${name}`} onClick={onEdit} />
          <IconButton icon={Trash2} size={18} label={`删除${name}`} className="at-edge" onClick={onDelete} />
        </div>
      </div>
      <p className="nums flex min-w-full flex-wrap items-center gap-x-3 gap-y-1 text-label text-soft">
        <span>上市: {formatDayOrDash(releaseDate)}</span>
        <span>原价: ¥{formatAmount(originalPrice)}</span>
        <span>入价: ¥{entryPrice ?? '-'}</span>
      </p>
      <Milestones game={game} />
      {isOpen && <DiscountDetails game={game} />}
    </Row>
  )
}

function Milestones({ game }: { game: TrackedGame }) {
  const today = toStoredDay(useToday())
  const { releaseDate, isCharityBundle, bundleEntryDate } = game
  const daysSince = (date: string | null) => `${daysBetween(date, today)} 天`
  return (
    <p className="nums mt-1 flex min-w-full flex-wrap gap-2">
      <Chip>已上市 {daysSince(releaseDate)}</Chip>
      {/* If the day of the bundle is unknown, counts from the release, the earliest possible day. */}
      <Chip>{isCharityBundle ? `已进包 ${daysSince(bundleEntryDate ?? releaseDate)}` : '未进包'}</Chip>
      <Chip>新史低已过 {daysSince(getDeepestDiscount(game).date)}</Chip>
      <Chip tint="jade">史低 ¥{formatAmount(getLowestPrice(game))}</Chip>
    </p>
  )
}

function DiscountDetails({ game }: { game: TrackedGame }) {
  const discounts = getDiscounts(game)
  return (
    <div className="mt-3 min-w-full border-line border-t pt-4">
      <Facts
        size="title"
        columns={2}
        facts={[
          { name: '首次折扣', value: formatDayOrDash(game.firstDiscountDate) },
          { name: '最近折扣', value: game.discountRate ?? '-' },
        ]}
      />
      <p className="mt-5 text-label text-soft">折扣记录详情</p>
      {discounts.length === 0 && <p className="mt-2 text-faint text-small">暂无折扣记录</p>}
      <Rows as="ul">
        {discounts.map(({ rate, day }) => (
          <Row as="li" key={rate}>
            <RowText note={`${formatDayOrDash(day)} · ${daysBetween(game.releaseDate, day)} 天`}>{rate}</RowText>
            <span className="nums">¥{formatAmount(getPriceAt(game, rate), 1)}</span>
          </Row>
        ))}
      </Rows>
    </div>
  )
}
