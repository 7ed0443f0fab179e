import { Check, ChevronRight, Library } from 'lucide-react'
import type { UserProfile } from '@/services/profile/userProfile'
import type { OpenOverlay } from '@/services/windowEvents'
import { Button } from '@/ui/buttons'
import { Chip, Figure } from '@/ui/measures'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { Panel } from '@/ui/Panel'
import { Rows } from '@/ui/rows'
import { type Outcome, PSYCHOLOGY_TESTS, type PsychologyTest } from './psychologyTests'

type PsychologyCenterScreenProps = { userProfile: UserProfile; onBack: () => void; onNavigate: OpenOverlay }

/** Lists the five tests with the user's results, and links to the library of psychological concepts. */
export function PsychologyCenterScreen({ userProfile, onBack, onNavigate }: PsychologyCenterScreenProps) {
  const tests = PSYCHOLOGY_TESTS.map((test) => {
    const outcome = test.readOutcome(userProfile)
    return { ...test, outcome, onOpen: () => onNavigate(`${test.id}_${outcome ? 'result' : 'test'}`) }
  })
  const mentalAge = tests.find(({ id }) => id === 'mental_age')!
  const others = tests.filter((test) => test !== mentalAge)
  return (
    <PageFrame
      title="心理测试中心"
      onBack={onBack}
      fill
      actions={
        <Button small icon={Library} onClick={() => onNavigate('psychology_knowledge')}>
          心理格
        </Button>
      }
    >
      <section className="mt-6">
        <div className="flex flex-wrap items-center gap-5">
          <div className="flex-[1_1_calc(10rem*var(--text-zoom))]">
            <h2 className="font-display font-semibold text-title">我的心理画像</h2>
            <p className="text-faint text-micro">Personality Profile</p>
            <p className="mt-3 text-small text-soft">
              已完成 {tests.filter(({ outcome }) => outcome).length}/{tests.length} 项测评；点击心理年龄进入深度测试。
            </p>
          </div>
          <MentalAge age={userProfile.mentalAge?.age} onOpen={mentalAge.onOpen} />
        </div>
        <TestCard {...mentalAge} className="mt-6 w-full border-line border-t py-3.5" />
        <div className="facts-grid border-line border-b">
          {others.map((test) => (
            <TestCard key={test.id} {...test} />
          ))}
        </div>
      </section>

      <Panel kind="line" className="mt-section">
        <h2 className="font-display font-semibold text-heading">每日心理贴士</h2>
        <p className="mt-2 text-small text-soft">
          “认识自己是智慧的开端。了解你的心理年龄，不是为了定义成熟，而是为了在社会角色与内心童真之间找到平衡。”
        </p>
      </Panel>

      <section className="mt-section">
        <SectionHead title="测评入口" />
        <Rows as="ul">
          {tests.map((test) => (
            <li key={test.id}>
              <TestEntry {...test} />
            </li>
          ))}
        </Rows>
      </section>
    </PageFrame>
  )
}

type MentalAgeProps = { age: number | undefined; onOpen: () => void }

const MentalAge = ({ age, onOpen }: MentalAgeProps) => (
  <Panel
    as="button"
    kind="line"
    className="flex aspect-square min-h-24 w-max flex-col items-center justify-center gap-1.5 p-3"
    onClick={onOpen}
  >
    {age === undefined ? (
      <>
        未测试
        <ChevronRight size={18} className="text-faint" />
      </>
    ) : (
      <>
        <Figure size="display">{age}</Figure>
        <span className="text-label text-soft">Mental Age</span>
      </>
    )}
  </Panel>
)

type Test = PsychologyTest & { outcome: Outcome | undefined; onOpen: () => void }

const TestCard = ({
  label,
  icon: Icon,
  invitation,
  outcome,
  onOpen,
  className = '',
}: Test & { className?: string }) => (
  <button type="button" className={`text-left ${className}`} onClick={onOpen}>
    <span className="flex w-full items-center gap-1.5 text-label text-soft">
      <Icon size={16} />
      {label}
      {outcome && <Check size={14} className="text-jade" aria-label="已完成" />}
      <ChevronRight size={16} className="ml-auto text-faint" />
    </span>
    <span className="mt-2 block font-display font-semibold text-heading">{outcome?.value ?? '未测试'}</span>
    <span className="mt-0.5 block text-faint text-label">{outcome?.note ?? invitation}</span>
  </button>
)

const TestEntry = ({
  icon: Icon,
  title,
  description,
  links: [reportLabel, startLabel],
  chip = 'value',
  outcome,
  onOpen,
}: Test) => (
  <button type="button" className="flex w-full gap-4 py-5 text-left" onClick={onOpen}>
    <span className="tile tile-mind">
      <span>
        <Icon size={20} />
      </span>
    </span>
    <span className="min-w-0 flex-1">
      <span className="flex flex-wrap items-center gap-x-3 gap-y-1">
        <span className="font-display font-semibold text-heading">{title}</span>
        {outcome && <Chip tint="jade">{outcome[chip]}</Chip>}
      </span>
      <span className="mt-1.5 block text-small text-soft">{description}</span>
      <span className="mt-2.5 flex items-center gap-1 text-small">
        {outcome ? reportLabel : startLabel}
        <ChevronRight size={16} className="text-faint" />
      </span>
    </span>
  </button>
)
