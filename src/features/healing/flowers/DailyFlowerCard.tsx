import { Flower2, RefreshCw } from 'lucide-react'
import { useEffect, useState } from 'react'
import { AiFailure } from '@/blocks/ai/AiFailure'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { withoutSamplePerson } from '@/services/profile/samplePerson'
import type { UserProfile } from '@/services/profile/userProfile'
import { refineDailyFlowerWithAI } from '@/services/prompts/flowers'
import { IconButton } from '@/ui/buttons'
import { useClock } from '@/ui/hooks/useClock'
import { useToday } from '@/ui/hooks/useToday'
import { Chip, Chips } from '@/ui/measures'
import { Panel } from '@/ui/Panel'
import {
  buildDailyFlowerCacheKey,
  buildDailyFlowerInput,
  getDailyFlowerCard,
  getExpiredWordingTime,
  readDailyFlowerWords,
  saveDailyFlower,
  saveDailyFlowerWords,
} from './dailyFlower'

const SHOWN_TAGS = 3

type DailyFlowerCardProps = { profile: UserProfile; onOpen: () => void }

/** The flower of the day; a tap opens the flower screen. */
export function DailyFlowerCard({ profile, onOpen }: DailyFlowerCardProps) {
  const input = buildDailyFlowerInput(withoutSamplePerson(profile), useToday())
  const key = buildDailyFlowerCacheKey(input)
  // biome-ignore lint/correctness/useExhaustiveDependencies: one record for each `key`; `input` is new on each render.
  useEffect(() => saveDailyFlower(input), [key])
  const expiredWordingTime = useClock((now) => getExpiredWordingTime(input, now))
  const reading = useAiAnswer({
    id: `${key}:${expiredWordingTime}`,
    ask: () => refineDailyFlowerWithAI(input, getDailyFlowerCard(input).data),
    read: () => readDailyFlowerWords(input),
    keep: (card) => saveDailyFlowerWords(input, card),
    auto: true,
  })
  // If an automatic request fails, the local card is enough; the user is only told after a tap.
  const [hasAsked, setHasAsked] = useState(false)
  const isWaiting = reading.status === 'waiting'
  const card = reading.answer ?? getDailyFlowerCard(input).data
  return (
    <Panel as="section" className="relative" aria-busy={isWaiting}>
      <div className="flex items-start justify-between gap-4 large-text:flex-wrap">
        <div className="grid flex-none justify-items-center gap-2 text-faint text-micro">
          <span
            className="grid size-12 place-items-center rounded-full text-on-paper"
            style={{ background: card.luckyColorHex }}
          >
            <Flower2 size={24} />
          </span>
          {card.luckyColor}
        </div>
        <div className="min-w-0 flex-1 large-text:order-last large-text:basis-full">
          <p className="text-faint text-micro">Daily Flower</p>
          {/* The click area of this button covers the whole card. */}
          <button
            type="button"
            className="text-left text-label text-soft after:absolute after:inset-0"
            onClick={onOpen}
          >
            每日花语
          </button>
          <p className="mt-1 flex flex-wrap items-center gap-x-3 gap-y-1">
            <span className="font-display font-semibold text-title">{card.flower}</span>
            <Chip line wraps>
              {card.flowerLanguage}
            </Chip>
          </p>
        </div>
        {/* `relative` puts it above that click area. */}
        <span className="relative -mt-2 -mr-2 grid size-11 place-items-center">
          {isWaiting ? (
            <i className="spinner" role="status" aria-label="正在更新今日花语" />
          ) : (
            <IconButton
              icon={RefreshCw}
              size={18}
              label="更新今日花语"
              onClick={() => {
                setHasAsked(true)
                reading.ask()
              }}
            />
          )}
        </span>
      </div>
      <p ref={reading.spokenText} className="mt-3 text-small text-soft leading-relaxed">
        {card.tip}
      </p>
      <Chips words={card.energyTags.slice(0, SHOWN_TAGS)} wraps className="mt-3" />
      {reading.status === 'failed' && hasAsked && <AiFailure failure={reading.failure} className="relative mt-3" />}
    </Panel>
  )
}
