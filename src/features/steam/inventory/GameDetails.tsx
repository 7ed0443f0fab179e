import type { RegionPrice } from '@/services/steam/regions'
import type { DBGame } from '@/services/steam/steamGames'
import { Facts } from '@/ui/Facts'
import { Modal } from '@/ui/Modal'
import { Chip } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import { Row, Rows, RowText } from '@/ui/rows'
import { WaitingLine } from '@/ui/states'
import { GamePicture } from '../games/GamePicture'
import { getRatingTint } from '../games/ratings'
import { formatPrice } from '../games/regionPrice'
import { getGameLinks } from './gameLinks'

type GameDetailsProps = {
  game: DBGame
  /** Missing data is still being requested. */
  isAwaited: boolean
  onClose: () => void
}

export function GameDetails({ game, isAwaited, onClose }: GameDetailsProps) {
  const { id, name, englishName, currentPrice, rating, ratingCount = 0 } = game
  const links = getGameLinks(id).map(({ icon: Icon, label, address }) => (
    <a key={label} href={address} target="_blank" rel="noopener noreferrer" className="btn btn-quiet">
      {label} <Icon size={18} />
    </a>
  ))
  return (
    <Modal title={name} onClose={onClose} footer={links}>
      <div className="flex flex-wrap items-center gap-4">
        <div className="w-46 flex-none">
          <GamePicture game={game} />
        </div>
        <div className="min-w-0 flex-[1_1_calc(6em*var(--text-zoom))]">
          {englishName && <p className="break-words text-small text-soft">{englishName}</p>}
          <p className="nums text-faint text-label">AppID {id}</p>
        </div>
      </div>
      <Facts
        className="mt-5"
        columns={2}
        facts={[
          { name: '当前售价 (CN)', value: currentPrice == null ? '未同步' : formatPrice(currentPrice) },
          rating
            ? {
                name: '综合评分',
                value: rating.toFixed(1),
                tint: getRatingTint(rating),
                unit: `(${ratingCount.toLocaleString('en-US')})`,
              }
            : { name: '综合评分', value: 'N/A' },
        ]}
      />
      <div className="mt-8">
        <SectionHead title="全球价格对比" />
        <RegionPrices game={game} isAwaited={isAwaited} />
      </div>
    </Modal>
  )
}

/** Unknown prices are sorted last. */
const getSortPrice = ({ cny }: RegionPrice) => cny || 999_999

function RegionPrices({ game: { prices = [], currentPrice }, isAwaited }: Omit<GameDetailsProps, 'onClose'>) {
  if (isAwaited) return <WaitingLine className="py-4" text="正在尝试同步详细信息..." />
  if (prices.every((price) => !price.cny)) return <p className="py-4 text-small text-soft">暂无对比价格数据</p>
  return (
    <Rows as="ul">
      {prices
        .toSorted((one, other) => getSortPrice(one) - getSortPrice(other))
        .map(({ code, name, display, cny }) => {
          const isCheaper = cny && currentPrice && cny < currentPrice
          const saving = isCheaper ? Math.round((1 - cny / currentPrice) * 100) : undefined
          return (
            <Row as="li" key={code}>
              <RowText note={display}>{name}</RowText>
              {saving !== undefined && <Chip tint="jade">-{saving}%</Chip>}
              <span className={`nums ${saving === undefined ? '' : 'text-jade'}`}>
                {cny ? `¥${cny.toFixed(2)}` : 'N/A'}
              </span>
            </Row>
          )
        })}
    </Rows>
  )
}
