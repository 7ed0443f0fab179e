import { CloudRainWind, type LucideIcon, ServerCrash, Swords, TriangleAlert, Unplug } from 'lucide-react'
import { useClock } from '@/ui/hooks/useClock'
import { useOnChange } from '@/ui/hooks/useOnChange'
import { Panel } from '@/ui/Panel'
import { Rows } from '@/ui/rows'
import { Credits, CricketFrame } from './CricketFrame'
import { CricketMarketItemCard } from './CricketMarketItemCard'
import { isMarketPeriodOver } from './cricketMarket'
import type { MarketState } from './cricketRecords'
import { buyMarketItem, checkMarketStatus, haggleItem } from './cricketStore'
import { findText, interpolate } from './cricketTexts'
import { useCricket } from './useCricket'

/** In place of the remaining seconds, if the period is over and the next has not begun. */
const SYNCING = -1

export function CricketMarketScreen({ onBack }: { onBack: () => void }) {
  const { game, texts } = useCricket()
  const { marketState: market, credits } = game
  const secondsLeft = useClock((now) => getSecondsLeft(market, now.getTime()))
  const isSyncing = secondsLeft === SYNCING
  // At the end of a period. Also when the screen opens: after a restart, nothing else has checked the market.
  useOnChange(isSyncing, () => checkMarketStatus())

  const withTime = (text: string) => (isSyncing ? texts.MARKET_SYNCING : interpolate(text, { time: secondsLeft }))
  if (!market.isOpen)
    return <ClosedMarket market={market} reopeningText={withTime(texts.MARKET_OPEN_IN)} onBack={onBack} />

  const { flashSale } = market
  return (
    <CricketFrame
      title={texts.MARKET_TITLE}
      back={{ label: texts.BACK_TO_HUB, onClick: onBack }}
      end={<Credits credits={credits} />}
    >
      {flashSale.active && (
        <Panel as="section" kind="tint" className="mt-5">
          <p className="text-label text-soft">{texts.MARKET_FLASH_SALE}</p>
          <h2 className="mt-1 font-display font-semibold text-heading">{findText(texts, flashSale.sloganKey)}</h2>
          <p className="mt-2 text-label text-soft">{texts.MARKET_NO_HAGGLE}</p>
        </Panel>
      )}
      <div className="mt-5 text-small text-soft">
        <p>{texts.MARKET_DESC_OPEN}</p>
        <p className="nums mt-1 text-faint">{withTime(texts.MARKET_CLOSE_IN)}</p>
      </div>
      <Rows as="ul" className="mt-3 border-line border-t">
        {market.items.map((item) => (
          <CricketMarketItemCard
            key={item.id}
            item={item}
            onHaggle={() => haggleItem(item.id)}
            onBuy={() => buyMarketItem(item.id)}
            tradingFrozen={isSyncing}
            flashSaleActive={flashSale.active}
          />
        ))}
      </Rows>
    </CricketFrame>
  )
}

const getSecondsLeft = (market: MarketState, now: number) =>
  isMarketPeriodOver(market, now) ? SYNCING : Math.floor((market.nextRefresh - now) / 1000)

const CLOSED_ICONS: ReadonlyMap<string, LucideIcon> = new Map([
  ['REASON_ACID_RAIN', CloudRainWind],
  ['REASON_POLICE_RAID', TriangleAlert],
  ['REASON_POWER_OUTAGE', Unplug],
  ['REASON_GANG_WAR', Swords],
  ['REASON_SERVER_HACKED', ServerCrash],
])

function MarketClosedIcon({ reasonKey, size }: { reasonKey: string; size: number }) {
  const Icon = CLOSED_ICONS.get(reasonKey) ?? TriangleAlert
  return <Icon size={size} className="mx-auto animate-breathe text-cinnabar [stroke-width:0.75]" />
}

type ClosedMarketProps = { market: MarketState; reopeningText: string; onBack: () => void }

function ClosedMarket({ market: { reasonKey }, reopeningText, onBack }: ClosedMarketProps) {
  const { texts } = useCricket()
  return (
    <CricketFrame back={{ label: texts.BACK, onClick: onBack }}>
      <section className="my-auto scale-100 py-8 text-center opacity-100 transition-[scale,opacity] duration-move starting:scale-95 starting:opacity-0">
        <MarketClosedIcon reasonKey={reasonKey} size={64} />
        <h1 className="mt-6 font-display font-semibold text-cinnabar text-figure">{texts.MARKET_CLOSED_TITLE}</h1>
        <p className="mt-6 border-line border-y py-5 text-body">{findText(texts, reasonKey)}</p>
        <p className="nums mt-5 text-faint text-small">{reopeningText}</p>
      </section>
    </CricketFrame>
  )
}
