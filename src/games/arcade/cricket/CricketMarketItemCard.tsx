import { useState } from 'react'
import { Button } from '@/ui/buttons'
import { WaitingLine } from '@/ui/states'
import { rarityLabel, rarityTone, slotLabel } from './cricketLabels'
import type { HaggleResult } from './cricketMarket'
import type { CricketPart, MarketItem } from './cricketRecords'
import { localizeStarterPart } from './cricketRules'
import { type CricketLanguage, type CricketTexts, interpolate } from './cricketTexts'

type MarketItemCardProps = {
  item: MarketItem
  t: CricketTexts
  language: CricketLanguage
  onHaggle: () => HaggleResult
  onBuy: () => void
  canAfford: boolean
  /** Also `true` if the offer asks for no part. */
  hasTradeItem: boolean
  /** The user's part that would be traded in. */
  tradeItem: CricketPart | undefined
  tradingFrozen: boolean
  flashSaleActive: boolean
}

export function CricketMarketItemCard(props: MarketItemCardProps) {
  const { item, t, language, onHaggle, tradingFrozen, flashSaleActive } = props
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
              {slotLabel(part.type, language)} | {rarityLabel(part.rarity, language)}
            </p>
          </div>
          {mayHaggle && (
            <Button kind="link" className="-mt-2 justify-end" onClick={haggling.begin}>
              {t.HAGGLE_BTN}
            </Button>
          )}
        </div>
        <p className="mt-2 line-clamp-2 text-small text-soft">{part.description}</p>
        <Offer {...props} />
      </div>
      {sold && (
        <p className="z-10 -rotate-12 place-self-center rounded-chip border border-cinnabar bg-ground px-4 py-1 font-display font-semibold text-cinnabar text-heading">
          {t.SOLD_OUT}
        </p>
      )}
      {step && <HaggleDialog t={t} {...haggling} step={step} />}
    </li>
  )
}

function Offer(props: MarketItemCardProps) {
  const { item, t, language, onBuy, canAfford, hasTradeItem, tradeItem, tradingFrozen } = props
  const { price, originalPrice, tradeRequirement, sold } = item
  const isPossible = price > 0 ? canAfford : hasTradeItem
  const getTradeLabel = () => {
    if (!tradeItem || sold) return t.TRADE_BTN
    return interpolate(t.TRADE_PART_BTN, { part: localizeStarterPart(tradeItem, language).name })
  }
  return (
    <div className="mt-3 flex flex-wrap items-center justify-between gap-3">
      {price > 0 ? (
        <p className="figure text-title">
          {originalPrice !== undefined && originalPrice > price && (
            <s className="mr-2 text-faint text-small">${originalPrice}</s>
          )}
          <span className={canAfford ? 'text-gold' : 'text-cinnabar'}>${price}</span>
        </p>
      ) : (
        tradeRequirement && (
          <p className={`text-small ${hasTradeItem ? 'text-accent-leisure' : 'text-cinnabar'}`}>
            {interpolate(t.TRADE_REQ, {
              rarity: rarityLabel(tradeRequirement.rarity, language),
              type: slotLabel(tradeRequirement.type, language),
            })}
          </p>
        )
      )}
      <Button small disabled={tradingFrozen || sold || !isPossible} onClick={onBuy}>
        {price > 0 ? t.BUY_BTN : getTradeLabel()}
      </Button>
    </div>
  )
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
      // Not cancelled if the user leaves: once asked for, a haggle counts, even if it raises the price. If a new period
      // begins meanwhile, it applies to the new offer with the same id.
      setTimeout(() => {
        setMessage(onHaggle().message)
        setStep('result')
        setTimeout(end, ANSWER_MS)
      }, THINKING_MS)
    },
  }
}

type HaggleDialogProps = { t: CricketTexts; step: HaggleStep; message: string; ask: () => void; cancel: () => void }

const HaggleDialog = ({ t, step, message, ask, cancel }: HaggleDialogProps) => (
  <section
    aria-label={t.HAGGLE_BTN}
    aria-live="polite"
    className="z-10 grid place-content-center justify-items-center gap-4 text-center opacity-100 transition-opacity duration-move starting:opacity-0"
  >
    {step === 'idle' && (
      <>
        <p className="font-display text-heading">"{t.HAGGLE_START_MSG}"</p>
        <div className="flex flex-wrap justify-center gap-3">
          <Button small onClick={ask}>
            {t.DIALOG_HAGGLE_1}
          </Button>
          <Button small onClick={cancel}>
            {t.HAGGLE_CANCEL_BTN}
          </Button>
        </div>
      </>
    )}
    {step === 'thinking' && <WaitingLine text={t.HAGGLE_WAIT_MSG} />}
    {step === 'result' && <p className="font-display text-heading">"{message}"</p>}
  </section>
)
