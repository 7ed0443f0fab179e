import { Brain, Cloud, CloudFog, Flame, Leaf, type LucideIcon, Snowflake, Zap } from 'lucide-react'
import { useState } from 'react'
import { EMOTION_BODY_IMPACTS, EMOTION_BODY_TIPS, type EmotionBodyImpact } from '@/services/wellness/emotionImpacts'
import { Bullets } from '@/ui/Bullets'
import { Button } from '@/ui/buttons'
import { ChoiceGroup } from '@/ui/fields'
import { Chips } from '@/ui/measures'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { Panel } from '@/ui/Panel'
import { darkened, type Gradient } from '@/utils/hues'

const ICONS: Record<string, LucideIcon> = { Flame, Cloud, Snowflake, Brain, Zap, Fog: CloudFog, Leaf }
const COLLAPSED_COUNT = 4

const toCssGradient = ([from, to]: Gradient) => `linear-gradient(160deg, ${from}, ${to})`

const EmotionIcon = ({ name, size }: { name: string; size: number }) => {
  const Icon = ICONS[name]
  return Icon && <Icon size={size} />
}

export function MoodBodyScreen({ onBack }: { onBack: () => void }) {
  const [emotion, setEmotion] = useState(EMOTION_BODY_IMPACTS[0]!)
  const [impact, setImpact] = useState(emotion.impactedOrgans[0])
  const [isExpanded, setIsExpanded] = useState(false)
  const shown = isExpanded ? EMOTION_BODY_IMPACTS : EMOTION_BODY_IMPACTS.slice(0, COLLAPSED_COUNT)
  const choose = (id: string) => {
    const chosen = EMOTION_BODY_IMPACTS.find((each) => each.id === id)!
    setEmotion(chosen)
    setImpact(chosen.impactedOrgans[0])
  }
  return (
    <PageFrame title="情绪健康" subtitle="Mood & Body" onBack={onBack}>
      <section className="pt-6">
        <SectionHead title="选择情绪">
          <Button kind="link" aria-expanded={isExpanded} onClick={() => setIsExpanded(!isExpanded)}>
            {isExpanded ? '收起' : '展开'}
          </Button>
        </SectionHead>
        <ChoiceGroup
          label="选择情绪"
          className="grid-cols-2 *:justify-start *:p-3 *:text-left large-text:grid-cols-1"
          value={emotion.id}
          options={shown.map((each) => ({
            value: each.id,
            label: <Emotion emotion={each} note={each === emotion ? 'Current' : 'Impact'} />,
          }))}
          onChange={choose}
        />
      </section>
      <section
        className="mt-section rounded-panel p-5"
        style={{ background: darkened(toCssGradient(emotion.gradient)) }}
      >
        <p className="text-label">当前情绪</p>
        <h2 className="mt-1 flex items-center justify-between gap-3 font-display font-semibold text-title">
          {emotion.mood}
          <EmotionIcon name={emotion.icon} size={24} />
        </h2>
        <dl className="mt-4 grid gap-4">
          <Fact name="中医路径">{emotion.tcmTheory}</Fact>
          <Fact name="现代关联">{emotion.modernMedicine}</Fact>
          <Fact name="常见信号">{emotion.signals}</Fact>
        </dl>
      </section>
      <section className="mt-section">
        <SectionHead title="影响器官" />
        <ChoiceGroup
          label="影响器官"
          className="grid-cols-2 *:items-start *:justify-start *:p-3 *:text-left large-text:grid-cols-1"
          value={impact.organ}
          options={emotion.impactedOrgans.map(({ organ: name, summary }) => ({
            value: name,
            label: (
              <span>
                <span className="block text-body">{name}</span>
                <span className="block text-faint text-label">{summary}</span>
              </span>
            ),
          }))}
          onChange={(name) => setImpact(emotion.impactedOrgans.find((each) => each.organ === name)!)}
        />
        <Panel className="mt-4">
          <div className="flex items-center justify-between gap-3">
            <div>
              <p className="text-faint text-label">器官详情</p>
              <h3 className="mt-1 font-display font-semibold text-heading">{impact.organ}</h3>
            </div>
            <EmotionBadge {...emotion} />
          </div>
          <h4 className="mt-4 text-small text-soft">可能信号</h4>
          <Chips words={impact.signals} className="mt-2" />
          <h4 className="mt-4 text-small text-soft">自我照护</h4>
          <Bullets lines={impact.care} className="mt-2 text-body" />
        </Panel>
      </section>
      <section className="mt-section">
        <SectionHead title="自查提示" />
        <Bullets lines={EMOTION_BODY_TIPS} className="mt-2 text-body" />
      </section>
    </PageFrame>
  )
}

const EmotionBadge = ({ icon, gradient }: Pick<EmotionBodyImpact, 'icon' | 'gradient'>) => (
  <span
    className="grid size-9 flex-none place-items-center rounded-control text-paper"
    style={{ background: toCssGradient(gradient) }}
  >
    <EmotionIcon name={icon} size={20} />
  </span>
)

const Emotion = ({ emotion, note }: { emotion: EmotionBodyImpact; note: string }) => (
  <>
    <EmotionBadge {...emotion} />
    <span className="min-w-0">
      <span className="block">{emotion.mood}</span>
      <span className="block text-faint text-micro">{note}</span>
    </span>
  </>
)

/** Unlike `NamedText`, without a faint colour, which can't be read on the coloured area. */
const Fact = ({ name, children }: { name: string; children: string }) => (
  <div>
    <dt className="text-label">{name}</dt>
    <dd className="text-body">{children}</dd>
  </div>
)
