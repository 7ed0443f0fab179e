import { useState } from 'react'
import { Button } from '@/ui/buttons'
import { WaitingLine } from '@/ui/states'
import { rarityLabel, rarityTone, slotLabel } from './cricketLabels'
import { findTradeItem, type HaggleResult, ownsTradeItem } from './cricketMarket'
import type { CricketGame, MarketItem } from './cricketRecords'
import { localizeStarterPart } from './cricketRules'
import { CRICKET_TEXTS, interpolate } from './cricketTexts'
import { useCricket } from './useCricket'

type MarketItemCardProps = {
  item: MarketItem
  onHaggle: () => HaggleResult
  onBuy: () => void
  tradingFrozen: boolean
  flashSaleActive: boolean
}

export function CricketMarketItemCard({ item, onHaggle, onBuy, tradingFrozen, flashSaleActive }: MarketItemCardProps) {
  const { game, texts } = useCricket()
  const { part, price, sold } = item
  const haggling = useHaggling(onHaggle, tradingFrozen)
  const mayHaggle = !flashSaleActive && !sold && price > 0 && !item.haggled
  // Closes the dialog if a new market period has replaced the offer with one that can't be haggled over.
  const step = haggling.step === 'idle' && !mayHaggle ? undefined : haggling.step
  return (
    <li className="relative grid grid-cols-1 py-4 *:[grid-area:1/1]">
      <div className={`${sold ? 'opacity-50' : ''} ${step ? 'invisible' : ''}`}>
        <div className="flex items-start justify-between gap-3">
          <div>
            <h3 className="font-display font-semibold text-heading" style={{ color: rarityTone(part.rarity) }}>
              {part.name}
            </h3>
            <p className="text-faint text-label">
              {slotLabel(part.type, game.language)} | {rarityLabel(part.rarity, game.language)}
            </p>
          </div>
          {mayHaggle && (
            <Button kind="link" className="-mt-2 justify-end" onClick={haggling.begin}>
              {texts.HAGGLE_BTN}
            </Button>
          )}
        </div>
        <p className="mt-2 line-clamp-2 text-small text-soft">{part.description}</p>
        <Offer item={item} tradingFrozen={tradingFrozen} onBuy={onBuy} />
      </div>
      {sold && (
        <p className="z-10 -rotate-12 place-self-center rounded-chip border border-cinnabar bg-ground px-4 py-1 font-display font-semibold text-cinnabar text-heading">
          {texts.SOLD_OUT}
        </p>
      )}
      {step && <HaggleDialog {...haggling} step={step} />}
    </li>
  )
}

type OfferProps = Pick<MarketItemCardProps, 'item' | 'tradingFrozen' | 'onBuy'>

function Offer({ item, tradingFrozen, onBuy }: OfferProps) {
  const { game, texts } = useCricket()
  const { price, tradeRequirement, sold } = item
  const canAfford = game.credits >= price
  const hasTradeItem = tradeRequirement !== undefined && ownsTradeItem(game.myParts, tradeRequirement)
  const isPossible = price > 0 ? canAfford : hasTradeItem
  return (
    <div className="mt-3 flex flex-wrap items-center justify-between gap-3">
      {price > 0 ? (
        <Price item={item} canAfford={canAfford} />
      ) : (
        tradeRequirement && (
          <p className={`text-small ${hasTradeItem ? 'text-accent-leisure' : 'text-cinnabar'}`}>
            {interpolate(texts.TRADE_REQ, {
              rarity: rarityLabel(tradeRequirement.rarity, game.language),
              type: slotLabel(tradeRequirement.type, game.language),
            })}
          </p>
        )
      )}
      <Button small disabled={tradingFrozen || sold || !isPossible} onClick={onBuy}>
        {price > 0 ? texts.BUY_BTN : getTradeLabel(item, game)}
      </Button>
    </div>
  )
}

const Price = ({ item: { price, originalPrice }, canAfford }: { item: MarketItem; canAfford: boolean }) => (
  <p className="figure text-title">
    {originalPrice !== undefined && originalPrice > price && (
      <s className="mr-2 text-faint text-small">${originalPrice}</s>
    )}
    <span className={canAfford ? 'text-gold' : 'text-cinnabar'}>${price}</span>
  </p>
)

/** Names the part that the user would lose, if they have one to trade. */
function getTradeLabel({ tradeRequirement, sold }: MarketItem, { myParts, language }: CricketGame): string {
  const texts = CRICKET_TEXTS[language]
  const tradeItem = !sold && tradeRequirement && findTradeItem(myParts, tradeRequirement)
  if (!tradeItem) return texts.TRADE_BTN
  return interpolate(texts.TRADE_PART_BTN, { part: localizeStarterPart(tradeItem, language).name })
}

const THINKING_MS = 1500
const ANSWER_MS = 2000

/** `idle`: the dialog is open, but the user has not asked for a lower price yet. */
type HaggleStep = 'idle' | 'thinking' | 'result'

/** The shopkeeper answers after a delay, and the dialog then closes automatically. */
function useHaggling(onHaggle: () => HaggleResult, tradingFrozen: boolean) {
  const [step, setStep] = useState<HaggleStep>()
  const [message, setMessage] = useState('')
  const end = () => setStep(undefined)
  return {
    step,
    message,
    begin() {
      if (!tradingFrozen) setStep('idle')
    },
    cancel: end,
    ask() {
      if (tradingFrozen) return
      setStep('thinking')
      // Not cancelled if the user leaves. If a new period has begun, the haggle applies to the offer with the same id.
      setTimeout(() => {
        setMessage(onHaggle().message)
        setStep('result')
        setTimeout(end, ANSWER_MS)
      }, THINKING_MS)
    },
  }
}

type HaggleDialogProps = { step: HaggleStep; message: string; ask: () => void; cancel: () => void }

function HaggleDialog({ step, message, ask, cancel }: HaggleDialogProps) {
  const { texts } = useCricket()
  return (
    <section
      aria-label={texts.HAGGLE_BTN}
      aria-live="polite"
      className="z-10 grid place-content-center justify-items-center gap-4 text-center opacity-100 transition-opacity duration-move starting:opacity-0"
    >
      {step === 'idle' && (
        <>
          <p className="font-display text-heading">"{texts.HAGGLE_START_MSG}"</p>
          <div className="flex flex-wrap justify-center gap-3">
            <Button small onClick={ask}>
              {texts.DIALOG_HAGGLE_1}
            </Button>
            <Button small onClick={cancel}>
              {texts.HAGGLE_CANCEL_BTN}
            </Button>
          </div>
        </>
      )}
      {step === 'thinking' && <WaitingLine text={texts.HAGGLE_WAIT_MSG} />}
      {step === 'result' && <p className="font-display text-heading">"{message}"</p>}
    </section>
  )
}
