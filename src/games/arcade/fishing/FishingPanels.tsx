/*
 * Draws the lists of lakes, rods with gear, bait and catches from a save that is passed in, and
 * turns each tap into a call to the controller. Nothing here holds state or changes the save, so a
 * purchase, a sale or a change of lake shows only when the parent renders again with a new `save`.
 * Lakes, rods and gear come from the catalogue, and the save decides what is locked, current or
 * owned. The bait on offer can depend on the save as well. Shop goods share one grid and one card,
 * while catches are grouped and sold by name.
 */
import { Check, Coins, Lock } from 'lucide-react'
import type { ReactNode } from 'react'
import { Button } from '@/ui/buttons'
import { SectionHead } from '@/ui/PageFrame'
import { Panel } from '@/ui/Panel'
import { Row, Rows, RowText } from '@/ui/rows'
import { EmptyState } from '@/ui/states'
import { BaitIcon, FishIcon, GearIcon, RodIcon } from './fishingArt'
import { FISHING_BAITS, FISHING_GEAR, FISHING_LAKES, FISHING_RODS, type FishingLake } from './fishingCatalogue'
import { getDepthColor, toReadableColor } from './fishingColors'
import type { FishingController } from './fishingController'
import { type FishingSave, getBaitsForSale, groupCatches } from './fishingRules'
import { FISH_RARITY_COLORS, FISH_RARITY_LABELS } from './fishRarities'

type PanelProps = { save: FishingSave; controller: FishingController }

/**
 * A lake opens as soon as the level reaches `levelReq`: with a requirement of 2 it is locked at
 * level 1 and open at level 2. The cost plays no part here, so a lake that is too expensive, or
 * the one the user is at, still has a live button and its tap reaches `enterLake`.
 */
export const LakePanel = ({ save, controller }: PanelProps) => (
  <div className="grid gap-3">
    {FISHING_LAKES.map((lake) => (
      <LakeCard
        key={lake.id}
        lake={lake}
        isLocked={save.level < lake.levelReq}
        isCurrent={save.currentLake === lake.id}
        onEnter={() => controller.enterLake(lake)}
      />
    ))}
  </div>
)

type LakeCardProps = { lake: FishingLake; isLocked: boolean; isCurrent: boolean; onEnter: () => void }

/**
 * The lock takes precedence over the check mark: a current lake above the user's level keeps its
 * ring, but shows the lock and is disabled. `aria-current` becomes `undefined` instead of `false`,
 * which leaves the attribute out.
 */
function LakeCard({ lake: { name, color, levelReq, cost }, isLocked, isCurrent, onEnter }: LakeCardProps) {
  // The background follows the level requirement, while the lake's own `color` is used for the
  // name alone.
  const getShade = (alpha: number) => getDepthColor(levelReq, alpha)
  return (
    <Panel
      as="button"
      kind="line"
      disabled={isLocked}
      aria-current={isCurrent || undefined}
      className={`${isLocked ? 'opacity-85 grayscale' : ''} ${isCurrent ? 'border-azure ring-1 ring-azure' : ''}`}
      style={{ backgroundImage: `linear-gradient(135deg, ${getShade(0.22)}, ${getShade(0.08)} 55%, transparent)` }}
      onClick={onEnter}
    >
      <span className="flex items-center justify-between gap-3">
        <span className="font-display text-heading" style={{ color: toReadableColor(color) }}>
          {name}
        </span>
        {isLocked && <Lock size={16} aria-label="未解锁" />}
        {!isLocked && isCurrent && <Check size={18} className="text-azure" aria-label="当前水域" />}
      </span>
      <span className="nums mt-1 flex justify-between gap-3 text-label text-soft">
        <span>Lv.{levelReq} 解锁</span>
        <span className="text-ochre">{cost === 0 ? '免费' : cost}</span>
      </span>
    </Panel>
  )
}

const GoodsGrid = ({ children }: { children: ReactNode }) => (
  <div className="grid grid-cols-2 gap-3 large-text:grid-cols-1">{children}</div>
)

type GoodsCardProps = {
  icon: ReactNode
  name: string
  note: string
  /**
   * Finished text rather than a number, because the unit differs: rods and gear are priced per
   * piece, bait per ten, and free bait shows a word.
   */
  price: string
  /**
   * Left out for bait, which can be bought again and again. The card then stays enabled and keeps
   * showing its price.
   */
  isOwned?: boolean
  onBuy: () => void
}

/**
 * An owned item disables its card and shows a label in place of the price, so it can't be bought
 * twice from here. The card doesn't know the user's coins: one that is too expensive looks like
 * the others, and the purchase rules have to refuse it.
 */
const GoodsCard = ({ icon, name, note, price, isOwned, onBuy }: GoodsCardProps) => (
  <Panel
    as="button"
    kind="line"
    disabled={isOwned}
    className={`flex flex-col items-start ${isOwned ? 'opacity-85' : ''}`}
    onClick={onBuy}
  >
    {icon}
    <span className="mt-3 block">{name}</span>
    <span className="nums block text-label text-soft">{note}</span>
    <span className="nums mt-2 block text-ochre text-small">{isOwned ? '已拥有' : price}</span>
  </Panel>
)

/** In pixels. */
const ICON_SIZE = 36

/**
 * The starting rod is left out by its position, not by its id, so it must stay first in
 * `FISHING_RODS`. Another rod put before it would vanish from the shop. Rods and gear are looked
 * up in separate lists of the inventory, and `kind` tells the controller which one a purchase
 * belongs to.
 */
export function RodPanel({ save: { inventory }, controller }: PanelProps) {
  // Every user owns the first one.
  const [, ...rods] = FISHING_RODS
  return (
    <>
      <GoodsGrid>
        {rods.map((rod) => (
          <GoodsCard
            key={rod.id}
            icon={<RodIcon power={rod.power} color={rod.color} icon={rod.icon} size={ICON_SIZE} />}
            name={rod.name}
            note={`威力: ${rod.power}`}
            price={`${rod.price} G`}
            isOwned={inventory.rods.includes(rod.id)}
            onBuy={() => controller.buyFishingItem({ kind: 'rod', item: rod })}
          />
        ))}
      </GoodsGrid>
      <div className="mt-section">
        <SectionHead title="渔具装备" />
        <GoodsGrid>
          {FISHING_GEAR.map((gear) => (
            <GoodsCard
              key={gear.id}
              icon={<GearIcon icon={gear.icon} size={ICON_SIZE} />}
              name={gear.name}
              note={gear.description}
              price={`${gear.price} G`}
              isOwned={inventory.gear.includes(gear.id)}
              onBuy={() => controller.buyFishingItem({ kind: 'gear', item: gear })}
            />
          ))}
        </GoodsGrid>
      </div>
    </>
  )
}

/** Offers no free bait during a cast, which may still bring a fish that pays for it. */
export const BaitPanel = ({ save, controller, isPending }: PanelProps & { isPending: boolean }) => (
  <GoodsGrid>
    {(isPending ? FISHING_BAITS : getBaitsForSale(save)).map((bait) => (
      <GoodsCard
        key={bait.id}
        icon={<BaitIcon power={bait.power} color={bait.color} size={ICON_SIZE} />}
        name={bait.name}
        note={`Power: ${bait.power}`}
        price={bait.price === 0 ? '免费' : `${bait.price} G / 10`}
        onBuy={() => controller.buyFishingItem({ kind: 'bait', item: bait })}
      />
    ))}
  </GoodsGrid>
)

/**
 * The heading counts single fish but the rows are groups, so three fish with two names give `(3)`
 * and two rows. The name is both the React key and the argument of the sale, so no two groups may
 * share one. `sellAllFish` is handed over without its object and therefore has to work without
 * `this`.
 */
export const StoragePanel = ({ save: { caughtFish }, controller }: PanelProps) => (
  <>
    <SectionHead title={`鱼获 (${caughtFish.length})`}>
      <Button kind="link" disabled={caughtFish.length === 0} onClick={controller.sellAllFish}>
        全部售出
      </Button>
    </SectionHead>
    {caughtFish.length === 0 ? (
      <EmptyState emblem="鱼" heading="没有鱼，快去钓！" />
    ) : (
      <Rows as="ul">
        {groupCatches(caughtFish).map(({ name, rarity, icon, emoji, count, totalPrice }) => (
          <Row as="li" key={name}>
            {icon ? (
              <FishIcon icon={icon} rarity={rarity} size={32} />
            ) : (
              <span className="w-[32px] text-center text-[22px]">{emoji ?? '🐟'}</span>
            )}
            <RowText note={FISH_RARITY_LABELS[rarity]}>
              <span style={{ color: FISH_RARITY_COLORS[rarity] }}>{name}</span> ×{count}
            </RowText>
            <Button
              small
              icon={Coins}
              aria-label={`卖出${name}，${totalPrice}金币`}
              onClick={() => controller.sellFishByName(name)}
            >
              <span className="nums">{totalPrice}</span>
            </Button>
          </Row>
        ))}
      </Rows>
    )}
  </>
)
