import { Compass, GalleryVerticalEnd, type LucideIcon, Scroll, Sparkles } from 'lucide-react'
import { useLayoutEffect, useRef, useState } from 'react'
import { ChoiceGroup, Tabs } from '@/ui/fields'
import { useStored } from '@/ui/hooks/useStored'
import { useToday } from '@/ui/hooks/useToday'
import { useUnmount } from '@/ui/hooks/useUnmount'
import { Chip } from '@/ui/measures'
import { PageFrame } from '@/ui/PageFrame'
import { Spoken } from '@/ui/Spoken'
import { toggleListItem } from '@/utils/lists'
import { CardCollection, type CollectionGroupId } from './CardCollection'
import { CardMeasure } from './CardMeasure'
import { CardResult } from './CardResult'
import { type CardDrawResult, DAILY_DRAW_LIMIT, drawCard, getPityProgress, getRarityWeights } from './cardDraw'
import { cardPity, initCards, recordDraw, remainingDraws } from './cardStore'
import type { CardPoolId } from './collectibleCard'

const REVEAL_MS = 1500

/** In percent. Also shown before the first draw of a day, which has better odds. */
const USUAL_ODDS = getRarityWeights(1)

const withIcon = (Icon: LucideIcon, text: string) => (
  <span className="inline-flex items-center gap-1.5">
    <Icon size={16} />
    {text}
  </span>
)

const TABS = [
  { id: 'draw', label: withIcon(Sparkles, '抽取卡牌') },
  { id: 'collection', label: withIcon(GalleryVerticalEnd, '个人馆藏') },
] as const

const POOLS = {
  traditional: {
    icon: Scroll,
    title: '传统卡池',
    colour: '[--accent:var(--color-azure)]',
    back: 'from-tile-day to-tile-day-end',
  },
  hexagram: {
    icon: Compass,
    title: '易经卡池',
    colour: '[--accent:var(--color-accent-healing)]',
    back: 'from-tile-mind to-tile-mind-end',
  },
} as const satisfies Record<CardPoolId, unknown>

const POOL_OPTIONS = [
  { value: 'traditional', label: withIcon(POOLS.traditional.icon, '传统文化') },
  { value: 'hexagram', label: withIcon(POOLS.hexagram.icon, '易经卦象') },
] as const

export function DailyCardDrawScreen({ onBack }: { onBack: () => void }) {
  const today = useToday()
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs again on a new day; `initCards` reads the date.
  useLayoutEffect(initCards, [today])
  const draws = useStored(remainingDraws)
  const [tab, setTab] = useState<(typeof TABS)[number]['id']>('draw')
  const [pool, setPool] = useState<CardPoolId>('traditional')
  const [openGroups, setOpenGroups] = useState<readonly CollectionGroupId[]>(['mythical', 'zodiac'])
  const { isDrawing, result, draw, closeResult } = useCardDraw()
  return (
    <PageFrame
      title="每日集卡"
      subtitle="Destiny Draw"
      onBack={onBack}
      actions={
        <Chip>
          <Sparkles size={14} />
          <Spoken text={`今日剩余次数 ${draws}/${DAILY_DRAW_LIMIT}`}>
            <span className="nums">
              {draws}/{DAILY_DRAW_LIMIT}
            </span>
          </Spoken>
        </Chip>
      }
    >
      <Tabs label="每日集卡" value={tab} tabs={TABS} onChange={setTab} />
      {tab === 'draw' ? (
        <DrawTab draws={draws} pool={pool} onPool={setPool} isDrawing={isDrawing} onDraw={() => draw(pool)} />
      ) : (
        <CardCollection openGroups={openGroups} onToggle={(id) => setOpenGroups(toggleListItem(openGroups, id))} />
      )}
      {result?.card && <CardResult {...result} card={result.card} onClose={closeResult} />}
    </PageFrame>
  )
}

/** Draws one card at a time. A draw counts only once its card is revealed, so closing the screen earlier cancels it. */
function useCardDraw() {
  const [isDrawing, setIsDrawing] = useState(false)
  const [result, setResult] = useState<CardDrawResult>()
  const revealTimer = useRef<ReturnType<typeof setTimeout>>(undefined)
  useUnmount(() => clearTimeout(revealTimer.current))

  const draw = (pool: CardPoolId) => {
    const draws = remainingDraws.read()
    if (revealTimer.current !== undefined || draws === 0) return
    setIsDrawing(true)
    revealTimer.current = setTimeout(() => {
      revealTimer.current = undefined
      const drawn = drawCard(DAILY_DRAW_LIMIT - draws, cardPity.read(), pool)
      recordDraw(drawn)
      setResult(drawn)
      setIsDrawing(false)
    }, REVEAL_MS)
  }
  return { isDrawing, result, draw, closeResult: () => setResult(undefined) }
}

type DrawTabProps = {
  draws: number
  pool: CardPoolId
  onPool: (pool: CardPoolId) => void
  isDrawing: boolean
  onDraw: () => void
}

function DrawTab({ draws, pool, onPool, isDrawing, onDraw }: DrawTabProps) {
  const { SR, SSR } = getPityProgress(useStored(cardPity))
  return (
    <div className={`pt-6 ${POOLS[pool].colour}`}>
      <dl className="grid grid-cols-2 gap-6">
        <CardMeasure
          name="SR 保底"
          value={SR.current}
          max={SR.max}
          percent={SR.progress}
          tint="ochre"
          isDue={SR.guaranteed}
        />
        <CardMeasure name="SSR 保底" value={SSR.current} max={SSR.max} percent={SSR.progress} tint="cinnabar" />
      </dl>
      <div className="mt-6">
        <ChoiceGroup
          label="卡池"
          className="grid-cols-2 large-text:grid-cols-1"
          value={pool}
          options={POOL_OPTIONS}
          onChange={onPool}
        />
      </div>
      <CardBack pool={pool} isDrawing={isDrawing} disabled={draws === 0} onDraw={onDraw} />
      <p className="mt-5 text-center text-small text-soft" role="status">
        {draws > 0 ? '点击卡牌抽取今日运势' : '今日次数已用完'}
      </p>
      <p className="nums mt-2 flex flex-wrap justify-center gap-x-2 text-faint text-label">
        <Spoken text={`SSR: ${USUAL_ODDS.SSR}%，SR: ${USUAL_ODDS.SR}%，R: ${USUAL_ODDS.R}%`}>
          <span>SSR: {USUAL_ODDS.SSR}%</span>•<span>SR: {USUAL_ODDS.SR}%</span>•<span>R: {USUAL_ODDS.R}%</span>
        </Spoken>
      </p>
    </div>
  )
}

const CORNERS = [
  'top-3 left-3 border-t border-l',
  'top-3 right-3 border-t border-r',
  'bottom-3 left-3 border-b border-l',
  'right-3 bottom-3 border-r border-b',
]

type CardBackProps = { pool: CardPoolId; isDrawing: boolean; disabled: boolean; onDraw: () => void }

function CardBack({ pool, isDrawing, disabled, onDraw }: CardBackProps) {
  const { icon: Icon, title, back } = POOLS[pool]
  return (
    <button
      type="button"
      aria-disabled={disabled || isDrawing}
      onClick={onDraw}
      className={`mx-auto mt-7 block aspect-3/4 w-[256px] rounded-panel border border-gold/50 p-1.5 transition-transform duration-500 perspective-[800px] ${isDrawing ? 'scale-105 animate-breathe [animation-delay:-1.2s]' : ''} ${disabled ? 'opacity-60' : ''}`}
    >
      <span
        className={`relative flex size-full flex-col items-center justify-center gap-1 rounded-control bg-linear-160 transition duration-500 backface-hidden ${back} ${isDrawing ? 'motion-safe:rotate-y-180 motion-safe:opacity-0' : ''}`}
      >
        {CORNERS.map((corner) => (
          <i key={corner} className={`absolute size-4 border-paper/40 ${corner}`} />
        ))}
        <span className="mb-[4%] grid size-[96px] flex-none place-items-center rounded-full border border-paper/30">
          <Icon size={40} className="stroke-1" />
        </span>
        <span className="font-display text-title tracking-widest">{title}</span>
        <span className="px-[24px] text-label text-soft">Click to Reveal Destiny</span>
      </span>
    </button>
  )
}
