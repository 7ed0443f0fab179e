import type { MercuryRetrogradeReport } from '@/services/prompts/astrology'
import { energyMetricsService } from '@/services/wellness/energyMetrics'
import { Facts } from '@/ui/Facts'
import { Chip, Figure } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import { Spoken } from '@/ui/Spoken'
import { getLuckyHints, getMoonOfDay } from '@/utils/calendar/moon'
import type { WESTERN_ZODIAC_SIGNS } from '@/utils/calendar/zodiacSigns'
import { type CalendarDay, noonOf } from '@/utils/days'
import { Activities } from '../Activities'
import { SignSymbol } from '../SignSymbol'
import { ASPECTS } from './HoroscopeTrendChart'
import { generateHoroscopeScores } from './horoscopeScores'
import { MercuryWarning } from './MercuryWarning'
import { WordFacts } from './WordFacts'

/** By minimum score, highest first; the first one reached applies. */
const ADVICE: readonly (readonly [from: number, advice: string])[] = [
  [85, '推进关键目标'],
  [75, '建立连接与协作'],
  [65, '优化节奏与细节'],
  [0, '先稳住情绪与作息'],
]

type DayTabProps = {
  /** May be an unknown sign: the scores are computed from any text. */
  sign: string
  /** The sign that the page names; the default one if `sign` is unknown. */
  shownSign: (typeof WESTERN_ZODIAC_SIGNS)[number]
  today: CalendarDay
  mercury: MercuryRetrogradeReport | undefined
}

export function DayTab({ sign, shownSign: { name, date, icon }, today, mercury }: DayTabProps) {
  const scores = generateHoroscopeScores(sign, today)
  const { total, luckyColor, luckyNumber, match } = scores
  const guidance = energyMetricsService.getCelestialGuidance()
  const { moonSign, moonPhase } = getMoonOfDay(today)
  // The hints of longer periods depend only on the sign, so they can differ from those of the day.
  const { luckyDirection, luckyFood, luckyItem } = getLuckyHints(noonOf(today), [
    sign,
    guidance.zodiac,
    guidance.luckyColor,
    String(guidance.luckyNumber),
  ])
  const advice = ADVICE.find(([from]) => total >= from)![1]
  return (
    <>
      <section className="relative pt-8">
        <SignSymbol className="absolute top-6 right-0 text-day text-line-strong">{icon}</SignSymbol>
        <div className="relative flex flex-wrap items-center gap-3">
          <h2 className="font-display font-semibold text-title">{name}</h2>
          <Chip>{date}</Chip>
        </div>
        <Spoken text={`今日综合运势能量 ${total}`}>
          <p className="relative mt-5 text-small text-soft">今日综合运势能量</p>
          <p className="relative mt-1 flex items-baseline gap-2">
            <Figure size="day" className="text-gold">
              {total}
            </Figure>
            <span className="text-faint text-label">Energy</span>
          </p>
        </Spoken>
        <Facts
          size="title"
          className="mt-6 border-line border-y py-5"
          facts={ASPECTS.map((each) => ({ name: each.name, value: scores[each.aspect], unit: '%' }))}
        />
        <WordFacts
          facts={[
            ['幸运颜色', luckyColor],
            ['幸运数字', luckyNumber],
            ['速配星座', match],
            ['当日月亮', `${moonSign.sign}\u00A0· ${moonPhase.name}`],
            ['幸运方位', luckyDirection],
            ['幸运食物/物品', `${luckyFood}\u00A0· ${luckyItem}`],
          ]}
        />
      </section>

      {mercury?.isActive && <MercuryWarning {...mercury} />}

      <section className="mt-section">
        <SectionHead title="运势指南">
          <Chip>{name}</Chip>
        </SectionHead>
        <p>
          星宿指引：{guidance.summary} 今日月亮在{moonSign.sign}（{moonSign.element}），月相为{moonPhase.name}，更适合「
          {moonSign.suitableActivity}」。对{name}来说，今天建议{advice}；行动方向以{luckyDirection}为佳，随身可带
          {luckyItem}，饮食偏向{luckyFood}。
        </p>
        <div className="mt-5 grid grid-cols-2 gap-4 large-text:grid-cols-1">
          <Activities name="宜" items={guidance.dos} className="*:last:*:last:mt-2" />
          <Activities name="忌" items={guidance.donts} className="*:last:*:last:mt-2" />
        </div>
      </section>
    </>
  )
}
