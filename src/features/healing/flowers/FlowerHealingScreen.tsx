import {
  BookOpen,
  Cloud,
  Flower2,
  Heart,
  History,
  type LucideIcon,
  Moon,
  RotateCcw,
  RotateCw,
  Search,
  Shield,
  Sparkles,
  Sun,
  Wind,
  Zap,
} from 'lucide-react'
import { useState } from 'react'
import { AiFailure } from '@/blocks/ai/AiFailure'
import { StopButton } from '@/blocks/ai/StopButton'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { withoutSamplePerson } from '@/services/profile/samplePerson'
import type { UserProfile } from '@/services/profile/userProfile'
import { type FlowerWords, generateFlowerWords } from '@/services/prompts/flowers'
import { Button, Buttons, IconButton } from '@/ui/buttons'
import { useStored } from '@/ui/hooks/useStored'
import { useToday } from '@/ui/hooks/useToday'
import { Chips } from '@/ui/measures'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { Panel } from '@/ui/Panel'
import { WaitingState } from '@/ui/states'
import { readPalette } from '@/utils/hues'
import { FlowerCard } from './FlowerCard'
import { FLOWER_MOODS, type Flower, type FlowerMood } from './flowerCatalogue'
import { CHAKRA_NAMES_ZH, chooseFlower, describeChakraFocus } from './flowerChoice'
import {
  deleteFlowerRecord,
  type FlowerRecord,
  findFlowerOfDay,
  flowerRecords,
  logFlowerMood,
  saveFlowerOfDay,
} from './flowerRecords'

type FlowerHealingScreenProps = {
  profile: UserProfile
  onBack: () => void
  onOpenRecords: () => void
  onOpenCollection: () => void
}

/** The mood that the user chose, and the flower picked for it. */
type Choice = { mood: string; flower: Flower; day: string; moment: Date }

const DEFAULT_TAGS = ['#自然疗愈', '#心情调节']

const CARD_TOP = (
  <>
    <span className="text-label">今日花缘</span>
    <Sparkles size={20} />
  </>
)

/** One flower a day, picked for the user's mood, with AI texts. */
export function FlowerHealingScreen({ profile, onBack, onOpenRecords, onOpenCollection }: FlowerHealingScreenProps) {
  const today = useToday()
  const records = useStored(flowerRecords)
  const record = findFlowerOfDay(records, today)
  const [showsCard, setShowsCard] = useState(true)
  const [lastChoice, setChoice] = useState<Choice>()
  const choice = lastChoice?.day === today ? lastChoice : undefined
  const person = withoutSamplePerson(profile)
  const chakras = describeChakraFocus(person.chakraStatus)
  const chakraNames = chakras.focus.map((id) => CHAKRA_NAMES_ZH[id])
  const focusTags = chakraNames.map((name) => `#${name}调和`)

  const reading = useAiAnswer({
    id: `flower_healing:${choice?.moment.getTime() ?? ''}`,
    ask: async () => {
      if (!choice) return null
      const { mood, flower } = choice
      const earlierFlowers = records.filter((earlier) => earlier.mood === mood).slice(0, 3)
      return generateFlowerWords({
        ...person,
        mood,
        flower,
        chakraSummary: chakras.summary,
        chakraNames,
        earlierFlowers: earlierFlowers.map((earlier) => earlier.flower.name),
      })
    },
    keep: (words) => {
      if (choice) void saveFlowerOfDay(createRecord(choice, words, focusTags))
    },
    asked: choice !== undefined,
  })

  const isWaiting = choice !== undefined && reading.status === 'waiting'
  const hasFailed = choice !== undefined && reading.status === 'failed'
  // Without AI texts, the card has the flower's own, and is not saved. An unreadable answer has no `failure`.
  const localTags = reading.failure || chakras.hasStatus ? focusTags : DEFAULT_TAGS
  const findShownCard = () => {
    if (isWaiting || !showsCard) return undefined
    return hasFailed ? { flower: choice.flower, energyTags: localTags } : record
  }
  const shownCard = findShownCard()

  const choose = (mood: FlowerMood) => {
    void logFlowerMood(mood)
    const flower = chooseFlower(mood.mood, mood.matchId, person.chakraStatus, records)
    setChoice({ mood: mood.mood, flower, day: today, moment: new Date() })
    setShowsCard(true)
  }
  const close = () => {
    setChoice(undefined)
    setShowsCard(false)
  }
  const chooseAgain = () => {
    close()
    // If the request failed, the card was never saved, and `record` is an earlier one, which stays.
    if (record && !hasFailed) deleteFlowerRecord(record)
  }

  return (
    <PageFrame
      title="花见愈"
      onBack={onBack}
      actions={
        <>
          <IconButton icon={History} label="花语记录" onClick={onOpenRecords} />
          <Button kind="link" icon={BookOpen} onClick={onOpenCollection}>
            花语集
          </Button>
        </>
      }
    >
      {isWaiting && (
        <div className="grid min-h-[70dvh] place-content-center">
          <WaitingState text="正在感知脉轮能量，寻找你的幸运花...">
            <StopButton
              onStop={() => {
                reading.stop()
                close()
              }}
            />
          </WaitingState>
        </div>
      )}
      {shownCard && (
        <div className="grid grid-cols-1 gap-5 py-5">
          <FlowerCard flower={shownCard.flower} tags={shownCard.energyTags} top={CARD_TOP} />
          {hasFailed && (
            <div>
              <AiFailure failure={reading.failure} />
              <Button small icon={RotateCw} className="mt-3" onClick={reading.ask}>
                重试
              </Button>
            </div>
          )}
          <Buttons>
            <Button onClick={close}>返回</Button>
            <Button onClick={chooseAgain}>重新选择心情</Button>
          </Buttons>
        </div>
      )}
      {!isWaiting && !shownCard && (
        <div className="grid gap-section py-5">
          {record && <DayBanner record={record} onOpen={() => setShowsCard(true)} />}
          <MoodGrid hasRecord={record !== undefined} onChoose={choose} />
        </div>
      )}
    </PageFrame>
  )
}

function createRecord({ mood, flower, moment }: Choice, words: FlowerWords, focusTags: string[]): FlowerRecord {
  const { flowerLanguage, healingMessage, energyTags, color } = words
  return {
    date: moment.toISOString(),
    mood,
    flower: {
      ...flower,
      flowerLanguage: flowerLanguage ?? flower.flowerLanguage,
      healingMessage: healingMessage ?? flower.healingMessage,
      color: color && readPalette(color) ? color : flower.color,
    },
    energyTags: energyTags.length > 0 ? energyTags : focusTags,
    timestamp: moment.getTime(),
  }
}

const BANNER_TAGS = 3

const DayBanner = ({ record: { mood, flower, energyTags }, onOpen }: { record: FlowerRecord; onOpen: () => void }) => (
  <Panel as="section">
    <div className="flex items-center justify-between">
      <h2 className="font-display font-semibold text-heading">今日已选</h2>
      <Button kind="link" onClick={onOpen}>
        查看
      </Button>
    </div>
    <dl className="grid gap-1 text-small *:flex *:gap-2 [&_dt]:flex-none [&_dt]:text-faint">
      <div>
        <dt>心情:</dt>
        <dd>{mood}</dd>
      </div>
      <div>
        <dt>鲜花:</dt>
        <dd>{flower.name}</dd>
      </div>
      <div>
        <dt>花语:</dt>
        <dd>{flower.flowerLanguage}</dd>
      </div>
    </dl>
    <Chips words={energyTags.slice(0, BANNER_TAGS)} wraps className="mt-3" />
  </Panel>
)

const FLOWER_MOOD_ICONS: Readonly<Record<FlowerMood['icon'], LucideIcon>> = {
  wind: Wind,
  cloud: Cloud,
  moon: Moon,
  heart: Heart,
  search: Search,
  sun: Sun,
  target: Sparkles,
  sparkles: Sparkles,
  flower: Flower2,
  rotate: RotateCcw,
  shield: Shield,
  zap: Zap,
}

const MoodGrid = ({ hasRecord, onChoose }: { hasRecord: boolean; onChoose: (mood: FlowerMood) => void }) => (
  <section>
    <SectionHead title="今日体感" />
    <p className="text-small text-soft">{hasRecord ? '想要重新选择今日的心情吗？' : '此刻，你的内心感受是...'}</p>
    <div className="mt-4 grid grid-cols-3 gap-2 large-text:grid-cols-1">
      {FLOWER_MOODS.map((mood) => {
        const Icon = FLOWER_MOOD_ICONS[mood.icon]
        return (
          <button
            key={mood.mood}
            type="button"
            className="choice flex-col gap-1 px-1 py-4 text-center"
            onClick={() => onChoose(mood)}
          >
            <Icon size={20} />
            <span className="mt-1 text-body text-paper">{mood.label}</span>
            <span className="text-faint text-micro">{hasRecord ? '重新匹配花语' : '点击匹配花语'}</span>
          </button>
        )
      })}
    </div>
    <p className="mt-8 text-center text-small text-soft">"每一朵花都有它的花期，每一份情绪都有它的归处。"</p>
  </section>
)
