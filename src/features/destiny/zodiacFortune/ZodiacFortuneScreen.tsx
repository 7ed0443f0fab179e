import { useState } from 'react'
import { AiPanel } from '@/blocks/ai/AiPanel'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { SampleDataNotice } from '@/blocks/profile/SampleDataNotice'
import { hasSampleBirth } from '@/services/profile/samplePerson'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import { isStandIn } from '@/services/prompts/answers'
import { generateZodiacAnimalFortune } from '@/services/prompts/zodiacAnimal'
import { Facts } from '@/ui/Facts'
import { ChoiceGroup } from '@/ui/fields'
import { useToday } from '@/ui/hooks/useToday'
import { Chip, Figure } from '@/ui/measures'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { Row, Rows } from '@/ui/rows'
import { Spoken } from '@/ui/Spoken'
import { getColour, type Tint } from '@/ui/tint'
import { LUNAR_ZODIAC_ANIMALS } from '@/utils/calendar/lunarCalendar'
import { parseDateKey } from '@/utils/days'
import { getAnimalElement, getDayRelation, getZodiacDayElement, getZodiacTrend } from './animalDay'
import { FIVE_ELEMENT_PRACTICES } from './elementPractices'
import { TREND_LINES, ZodiacTrendChart } from './ZodiacTrendChart'

/** Shown if the profile has no zodiac animal. */
const DEFAULT_ANIMAL = '蛇'

type ZodiacFortuneScreenProps = { profile: UserProfile; onUpdateProfile: UpdateProfile; onBack: () => void }

export function ZodiacFortuneScreen({ profile, onUpdateProfile, onBack }: ZodiacFortuneScreenProps) {
  const [picked, setPicked] = useState<string>()
  // The profile may contain 生肖马 instead of 马.
  const ownAnimal = profile.chineseZodiac.replace('生肖', '')
  const animal = picked ?? (ownAnimal || DEFAULT_ANIMAL)
  const isAnimalKnown = picked !== undefined || (ownAnimal !== '' && !hasSampleBirth(profile))
  return (
    <PageFrame title="生肖今日运势" onBack={onBack} fill>
      <SampleDataNotice profile={profile} onUpdateProfile={onUpdateProfile} subject="生肖运势" />
      <div className="mt-6">
        <ChoiceGroup
          label="生肖"
          className="grid-cols-6 *:px-0 *:font-display *:text-heading large-text:grid-cols-4"
          value={animal}
          options={LUNAR_ZODIAC_ANIMALS.map((value) => ({ value, label: value }))}
          onChange={setPicked}
        />
      </div>
      <AnimalDay animal={animal} asksAutomatically={isAnimalKnown} />
    </PageFrame>
  )
}

function AnimalDay({ animal, asksAutomatically }: { animal: string; asksAutomatically: boolean }) {
  const today = useToday()
  const date = parseDateKey(today)!
  const element = getAnimalElement(animal)
  const dayElement = getZodiacDayElement(date)
  const relation = getDayRelation({ own: element, ofDay: dayElement })
  const trend = getZodiacTrend(animal, today)
  const reading = useAiAnswer<string>({
    id: `zodiac_fortune|${today}|${animal}`,
    ask: async () => {
      const text = await generateZodiacAnimalFortune(animal, element, `${date.year}/${date.month}/${date.day}`)
      // The stand-in always describes a calm day, even on a difficult one; the local text fits the actual day.
      return isStandIn(text) ? undefined : text
    },
    auto: asksAutomatically,
  })
  return (
    <>
      <DayCard animal={animal} element={element} dayElement={dayElement} {...relation} />
      <div className="mt-8">
        <AiPanel
          title="大师解读"
          reading={reading}
          local={`今日五行${dayElement}旺，与您的${element}属性呈${relation.type}关系。${relation.desc}。`}
          waiting="正在以此刻天时演算运势..."
        />
      </div>
      <section className="mt-section">
        <SectionHead title="近7日能量趋势分析" subtitle="Energy · Money · Career" />
        <ZodiacTrendChart points={trend} />
        <Facts
          className="mt-6"
          size="title"
          facts={TREND_LINES.map(({ field, name }) => ({ name, value: trend.at(-1)![field], unit: '%' }))}
        />
        <p className="mt-4 text-faint text-label">注：数据基于个人生肖属{element}与当日五行气场精密计算得出</p>
      </section>
      <Practices element={element} />
    </>
  )
}

const GREAT_ENERGY = 80
const GOOD_ENERGY = 60

function getEnergyTint(energy: number): Tint {
  if (energy >= GREAT_ENERGY) return 'gold'
  return energy >= GOOD_ENERGY ? 'jade' : 'soft'
}

type DayCardProps = {
  animal: string
  element: keyof typeof FIVE_ELEMENT_PRACTICES
  dayElement: string
  type: string
  energy: number
}

function DayCard({ animal, element, dayElement, type, energy }: DayCardProps) {
  const [from, to] = FIVE_ELEMENT_PRACTICES[element].bgGradient
  return (
    <section
      className="relative isolate mt-6 overflow-hidden rounded-panel p-5"
      style={{ background: `linear-gradient(135deg, ${from}33, ${to}33), var(--color-surface)` }}
    >
      <svg aria-hidden viewBox="0 0 100 100" className="absolute inset-0 -z-1 size-full">
        <text x="58" y="86" fontSize="98" textAnchor="middle" className="fill-paper/6 font-display font-semibold">
          {element}
        </text>
      </svg>
      <div className="flex flex-wrap items-end justify-between gap-4">
        <h2 className="font-display font-semibold text-day">{animal}</h2>
        <p className="text-right">
          <Spoken text={`${energy} Score`}>
            <Figure size="display" style={{ color: getColour(getEnergyTint(energy)) }}>
              {energy}
            </Figure>
            <span className="mt-1 block text-label text-soft">Score</span>
          </Spoken>
        </p>
      </div>
      <p className="mt-4 flex flex-wrap items-center gap-x-3 gap-y-2 text-soft">
        <Spoken text={`五行属${element}，今日属${dayElement} ${type}局`}>
          <Chip tint="paper">五行属{element}</Chip>
          <span>
            今日属{dayElement} <span className={energy >= GOOD_ENERGY ? 'text-jade' : 'text-cinnabar'}>{type}局</span>
          </span>
        </Spoken>
      </p>
    </section>
  )
}

function Practices({ element }: { element: keyof typeof FIVE_ELEMENT_PRACTICES }) {
  const { quickBoost, exercise, wear, avoid } = FIVE_ELEMENT_PRACTICES[element]
  const guide = [
    { word: '宜', colour: 'text-jade', text: `适合穿着${wear}的服饰，${quickBoost.secondDescription}。` },
    { word: '忌', colour: 'text-cinnabar', text: `避免前往${avoid.direction}方位， 减少${avoid.mood}。` },
  ]
  return (
    <>
      <div className="mt-section grid grid-cols-2 gap-6 large-text:grid-cols-1">
        {[
          { title: '能量补给', heading: quickBoost.method, text: quickBoost.description },
          { title: '养生运动', heading: `${element}行导引`, text: exercise },
        ].map(({ title, heading, text }) => (
          <section key={title}>
            <SectionHead title={title} />
            <h3 className="font-medium">{heading}</h3>
            <p className="mt-1 text-small text-soft">{text}</p>
          </section>
        ))}
      </div>
      <section className="mt-section">
        <SectionHead title="今日宜忌指南" />
        <Rows as="ul">
          {guide.map(({ word, colour, text }) => (
            <Row as="li" key={word} className="items-start">
              <Spoken text={`${word}：${text}`}>
                <b className={`font-display font-semibold text-heading ${colour}`}>{word}</b>
                <span className="min-w-0 flex-1">{text}</span>
              </Spoken>
            </Row>
          ))}
        </Rows>
      </section>
    </>
  )
}
