import { RefreshCw } from 'lucide-react'
import { useState } from 'react'
import { AiFailure } from '@/blocks/ai/AiFailure'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { withoutSamplePerson } from '@/services/profile/samplePerson'
import type { UserProfile } from '@/services/profile/userProfile'
import { DAILY_GUIDANCE_FALLBACK, generateDailyGuidance } from '@/services/prompts/dailyGuidance'
import { IconButton } from '@/ui/buttons'
import { useNow } from '@/ui/hooks/useClock'
import { Chip } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import { WaitingLine } from '@/ui/states'
import { getBiorhythmScores } from '@/utils/calendar/biorhythm'
import { MINUTE_MS } from '@/utils/days'
import './breath.css'
import {
  buildGuidanceProfileHash,
  getBreathWord,
  getWrittenTimeIfExpired,
  readGuidance,
  saveGuidance,
} from './dailyWord'

const WAITING = '正在同频身心能量...'

/** A word to breathe to, by season and time of day, and an AI sentence for the user. */
export function DailyWordCard({ profile }: { profile: UserProfile }) {
  const now = useNow(MINUTE_MS)
  const { season, slot, word } = getBreathWord(now)
  const person = withoutSamplePerson(profile)
  const hash = buildGuidanceProfileHash(person)
  const reading = useAiAnswer({
    // Changes when the sentence expires, which starts a new request.
    id: `daily_guidance:${hash}:${getWrittenTimeIfExpired(hash, now) ?? ''}`,
    ask: () =>
      generateDailyGuidance({
        rhythms: person.birthday ? getBiorhythmScores(person.birthday) : [],
        chakraStatus: person.chakraStatus,
      }),
    read: () => readGuidance(hash, now),
    keep: (sentence) => saveGuidance(hash, sentence),
    auto: true,
  })
  // If an automatic request fails, the local sentence is enough; the user is only told after a tap.
  const [hasAsked, setHasAsked] = useState(false)
  const isWaiting = reading.status === 'waiting'
  return (
    <section aria-busy={isWaiting}>
      <SectionHead title="每日一语">
        <IconButton
          icon={RefreshCw}
          size={18}
          label="换一句"
          className="at-edge"
          disabled={isWaiting}
          onClick={() => {
            setHasAsked(true)
            reading.ask()
          }}
        />
      </SectionHead>
      <div className="flex items-center gap-6 large-text:flex-col large-text:items-start">
        <p className="breath grid size-[calc(6rem*var(--text-zoom))] max-w-full flex-none place-content-center rounded-full border border-accent-healing/40 text-center">
          <span className="font-display text-display leading-none">{word}</span>
          <span className="mt-1.5 text-faint text-micro">Breathe</span>
        </p>
        <div className="min-w-0 flex-1">
          <p className="flex flex-wrap gap-2">
            <Chip line>{season}</Chip>
            <Chip line>{slot}</Chip>
            <Chip tint="accent-healing">{word}</Chip>
          </p>
          <div className="mt-3 grid min-h-18 content-start">
            {isWaiting && !reading.showsText ? (
              <WaitingLine text={WAITING} />
            ) : (
              <p ref={reading.spokenText} className="indent-[-0.5em] leading-relaxed">
                “{reading.answer ?? DAILY_GUIDANCE_FALLBACK}”
              </p>
            )}
            {isWaiting && reading.showsText && <WaitingLine text={WAITING} className="mt-2" />}
          </div>
        </div>
      </div>
      {reading.status === 'failed' && hasAsked && <AiFailure failure={reading.failure} className="mt-3" />}
    </section>
  )
}
