import { AiPanel } from '@/blocks/ai/AiPanel'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import type { UserProfile } from '@/services/profile/userProfile'
import { generateTeaAdvice } from '@/services/prompts/drinkGuide'
import { getDayEvent } from '@/utils/calendar/dayEvents'
import { getSeason } from '@/utils/calendar/solarTerms'
import { getDateKey } from '@/utils/days'
import { pickAtRandom } from '@/utils/random'
import { AnswerTags } from '../AnswerTags'
import { getCaffeineLimitMg } from '../drinks/drinkLimits'
import { DrinkIcon } from './DrinkIcon'
import {
  completeAdvice,
  getLocalRecommendation,
  listCandidates,
  nameSeason,
  readTeaRecommendation,
  saveTeaRecommendation,
  type TeaRecommendation,
} from './teaRecommendation'

type DayDrinkProps = {
  profile: UserProfile
  date: Date
  /** The constitution as the profile has it, an id or a name: for look-ups and the cache. */
  bodyType: string
  /** The name of the same constitution, or 未设置: for the user and the AI. */
  constitution: string
}

/** A random drink that suits the season and the user. The AI explains why, and how to make it. */
export function DayDrink({ profile, date, bodyType, constitution }: DayDrinkProps) {
  const dateKey = getDateKey(date)
  const seasonName = nameSeason(date)
  const caffeineLimitMg = getCaffeineLimitMg(profile)
  const reading = useAiAnswer<TeaRecommendation>({
    id: ['tea_guide', dateKey, bodyType, caffeineLimitMg].join('|'),
    auto: true,
    read: () => readTeaRecommendation(dateKey, { bodyType, caffeineLimitMg }),
    keep: saveTeaRecommendation,
    ask: async () => {
      // Timed before the request: a drink that arrives after midnight belongs to the day for which it was chosen.
      const occasion = { seasonName, bodyType, generatedAt: Date.now() }
      const candidates = listCandidates(getSeason(date), bodyType, caffeineLimitMg)
      const drink = pickAtRandom(candidates)
      const eventName = getDayEvent(date)?.name ?? ''
      const advice = await generateTeaAdvice({ season: seasonName, eventName, bodyType: constitution, drink })
      return advice && completeAdvice(drink, advice, occasion)
    },
  })
  // Never saved, so it needs no time.
  const local = getLocalRecommendation({ seasonName, bodyType, generatedAt: 0 }, constitution)
  const { answer } = reading
  return (
    <AiPanel
      title="今日推荐"
      subtitle={`${seasonName} · ${constitution}`}
      reading={{ ...reading, answer: answer && toText(answer) }}
      local={toText(local)}
      waiting="正在挑选今天的饮品..."
      draw={() => <Recommendation {...(answer ?? local)} />}
    />
  )
}

/** For copying. `Recommendation` shows the same. */
const toText = ({ drink, healthTips, ...texts }: TeaRecommendation) =>
  [
    `今日推荐：${drink.name}`,
    texts.reason,
    texts.bodyTypeMatch,
    texts.energyAdjustment,
    texts.brewingGuide,
    healthTips.join('；'),
  ]
    .filter(Boolean)
    .join('\n')

const Recommendation = ({ drink, healthTips, ...texts }: TeaRecommendation) => (
  <>
    <div className="flex items-center gap-4">
      <DrinkIcon drink={drink} strength="40" />
      <div>
        <p className="font-display font-semibold text-title">{drink.name}</p>
        <p className="text-faint text-small">
          {drink.categoryLabel} · 咖啡因 <span className="whitespace-nowrap">{drink.caffeine}</span>
        </p>
      </div>
    </div>
    <div className="mt-4 grid gap-4">
      <TitledText name="推荐理由" text={texts.reason} />
      <div className="flex flex-wrap gap-4 *:flex-[1_1_calc(8em*var(--text-zoom))]">
        <TitledText name="体质适配" text={texts.bodyTypeMatch} />
        <TitledText name="季节调理" text={texts.energyAdjustment} />
      </div>
      <TitledText name="冲泡指南" text={texts.brewingGuide} />
      <div>
        <h4 className="text-faint text-label">健康小贴士</h4>
        <AnswerTags tags={healthTips} />
      </div>
    </div>
  </>
)

const TitledText = ({ name, text }: { name: string; text: string }) =>
  text && (
    <div>
      <h4 className="text-faint text-label">{name}</h4>
      <p className="whitespace-pre-line">{text}</p>
    </div>
  )
