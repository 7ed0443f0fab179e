import { Compass } from 'lucide-react'
import { useEffect, useRef, useState } from 'react'
import { withChakras } from '@/services/profile/testResults'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import {
  type Chakra,
  getChakraOverallLabel,
  getChakraStateLabel,
  resolveChakraScores,
} from '@/services/wellness/chakras'
import { Button, Buttons, IconButton } from '@/ui/buttons'
import { SelectField } from '@/ui/fields'
import { Figure } from '@/ui/measures'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { Row, Rows, RowText } from '@/ui/rows'
import { ChakraDot } from './ChakraDot'
import {
  CALIBRATION_BODY_SIGNS,
  CALIBRATION_GOALS,
  CALIBRATION_MOODS,
  type CalibrationAnswers,
  type CalibrationOption,
  calibrateChakraStatus,
  DEFAULT_ANSWERS,
} from './calibration'
import {
  clampScore,
  countLitSegments,
  findWeakestChakras,
  getShownOverallScore,
  REPAIR_TAG,
  SEGMENT_COUNT,
  tagChakras,
} from './chakraOverview'
import { SampleScoresNotice } from './SampleScoresNotice'

type ChakraCalibrationScreenProps = {
  profile: UserProfile
  onUpdateProfile: UpdateProfile
  onBack: () => void
  onOpenTest: () => void
  onOpenDetail: () => void
  onOpenGuidance: () => void
}

/** The chakra scores, and a quick test with three questions that replaces them. */
export function ChakraCalibrationScreen({
  profile,
  onUpdateProfile,
  onBack,
  onOpenTest,
  onOpenDetail,
  onOpenGuidance,
}: ChakraCalibrationScreenProps) {
  const scores = resolveChakraScores(profile)
  const overall = getShownOverallScore(profile)

  return (
    <PageFrame
      title="灵性能量校准"
      onBack={onBack}
      fill
      actions={<IconButton icon={Compass} label="能量指引" title="能量指引" onClick={onOpenGuidance} />}
    >
      <SampleScoresNotice profile={profile} />
      <section className="mt-6">
        <p className="text-faint text-micro">Energy Analytics</p>
        <div className="mt-1 flex flex-wrap items-end justify-between gap-x-4 gap-y-3">
          <h2 className="font-display font-semibold text-heading">本周脉轮能量趋势</h2>
          <p className="flex items-baseline gap-2 text-label text-soft">
            总体指数
            <Figure size="display" className="text-paper">
              {overall}
            </Figure>
          </p>
        </div>
        <Rows as="ul" className="mt-4 border-line border-y">
          {tagChakras(scores).map(({ chakra, score, tag }) => (
            <Row as="li" key={chakra.id}>
              <span className="w-[3em] flex-none text-small" style={{ color: chakra.color }}>
                {chakra.shortName}
              </span>
              <Segments chakra={chakra} score={score} />
              <span className={`w-[4.5em] flex-none text-right text-label ${tag === REPAIR_TAG ? '' : 'text-soft'}`}>
                {tag}
              </span>
            </Row>
          ))}
        </Rows>
        <Button className="mt-4 w-full" onClick={onOpenDetail}>
          详细报告
        </Button>
      </section>

      <section className="mt-section">
        <SectionHead title="看一眼失衡点" subtitle="Quick Peek">
          <span className="text-small text-soft">状态 {getChakraOverallLabel(overall)}</span>
        </SectionHead>
        <Rows as="ul">
          {findWeakestChakras(scores).map((chakra) => (
            <Row as="li" key={chakra.id}>
              <ChakraDot chakra={chakra} />
              <RowText>{chakra.shortName}</RowText>
              <span className="text-small text-soft">{getChakraStateLabel(clampScore(scores[chakra.id]))}</span>
            </Row>
          ))}
        </Rows>
      </section>

      <QuickCalibration onUpdateProfile={onUpdateProfile} onOpenTest={onOpenTest} onOpenDetail={onOpenDetail} />
    </PageFrame>
  )
}

const Segments = ({ chakra, score }: { chakra: Chakra; score: number }) => (
  <span className="flex h-2 flex-1 gap-0.5" role="img" aria-label={`${Math.round(clampScore(score))}`}>
    {Array.from({ length: SEGMENT_COUNT }, (_, index) => (
      <i
        key={index}
        className="flex-1 rounded-xs bg-line"
        style={index < countLitSegments(score) ? { background: chakra.color } : undefined}
      />
    ))}
  </span>
)

/** How long the button shows that it is working: the scores themselves are computed at once. */
const EVALUATION_MS = 800

type QuickCalibrationProps = Pick<ChakraCalibrationScreenProps, 'onUpdateProfile' | 'onOpenTest' | 'onOpenDetail'>

function QuickCalibration({ onUpdateProfile, onOpenTest, onOpenDetail }: QuickCalibrationProps) {
  const [answers, setAnswers] = useState(DEFAULT_ANSWERS)
  const [isBusy, setIsBusy] = useState(false)
  // `false` once the screen has closed, and while another one covers it.
  const isVisible = useRef(false)
  useEffect(() => {
    isVisible.current = true
    return () => {
      isVisible.current = false
    }
  }, [])
  const evaluate = () => {
    setIsBusy(true)
    // Not cancelled on unmount: the result is saved even if the user leaves, but then not opened.
    setTimeout(() => {
      onUpdateProfile(withChakras(calibrateChakraStatus(answers)))
      setIsBusy(false)
      if (isVisible.current) onOpenDetail()
    }, EVALUATION_MS)
  }
  return (
    <section className="mt-section">
      <SectionHead title="极简测评（3题）" />
      <p className="text-small text-soft">快速生成当前脉轮状态，并自动跳转到详情页查看</p>
      <div className="form mt-5">
        {QUESTIONS.map(({ answer, label, options }) => (
          <SelectField
            key={answer}
            label={label}
            value={answers[answer]}
            options={options.map((option) => ({ value: option.id, label: option.label }))}
            onChange={(id) => setAnswers({ ...answers, [answer]: id })}
          />
        ))}
      </div>
      <Buttons className="mt-6">
        <Button onClick={onOpenTest}>去测评</Button>
        <Button kind="primary" busy={isBusy} onClick={evaluate}>
          {isBusy ? '评测并跳转中...' : '快速评测并查看'}
        </Button>
      </Buttons>
    </section>
  )
}

const QUESTIONS: readonly {
  answer: keyof CalibrationAnswers
  label: string
  options: readonly CalibrationOption[]
}[] = [
  { answer: 'moodId', label: '1) 今日情绪状态', options: CALIBRATION_MOODS },
  { answer: 'bodyId', label: '2) 身体体感', options: CALIBRATION_BODY_SIGNS },
  { answer: 'goalId', label: '3) 核心诉求', options: CALIBRATION_GOALS },
]
