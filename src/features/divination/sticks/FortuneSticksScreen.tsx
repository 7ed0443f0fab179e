import { Info } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import type { UserProfile } from '@/services/profile/userProfile'
import { bringIntoView } from '@/ui/bringIntoView'
import { Button, IconButton } from '@/ui/buttons'
import { Form, TextField } from '@/ui/fields'
import { useBack } from '@/ui/hooks/backStack'
import { createDraft, useDraft } from '@/ui/hooks/useDraft'
import { announce } from '@/ui/notices'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { CastButton } from '../CastButton'
import { CastHistory } from '../CastHistory'
import { QuestionSafetyNotice } from '../QuestionSafetyNotice'
import { CupHistoryCard } from './CupHistoryCard'
import { Confirmation, CupVerdict } from './CupVerdict'
import { type CupThrowResult, cupThrowHistory, UNTHROWN } from './cupThrows'
import { StickCard } from './StickCard'
import { StickTube } from './StickTube'
import { ThrownCups } from './ThrownCups'
import { useRitual } from './useRitual'

/** The typed question, saved until the cups have confirmed its stick. */
const questionDraft = createDraft({ question: '' }, 'fortune_sticks')

type FortuneSticksScreenProps = { profile: UserProfile; onBack: () => void }

/** Three steps: ask a question, draw a fortune stick, and throw three cups, which confirm the stick or not. */
export function FortuneSticksScreen({ profile, onBack }: FortuneSticksScreenProps) {
  const { draft, edit } = useDraft(questionDraft)
  /** Clears the draft, but not the field. */
  const clearSavedQuestion = () => {
    // If this screen has closed during the throw, the draft may already contain another question.
    if (questionDraft.value.question === draft.question) questionDraft.value = questionDraft.empty
  }
  const ritual = useRitual({ question: draft.question, onConfirmed: clearSavedQuestion })
  const [reopened, setReopened] = useState<CupThrowResult>()
  const [showsHelp, setShowsHelp] = useState(false)
  const closeReopened = () => setReopened(undefined)
  useBack(reopened !== undefined, closeReopened)
  const restart = () => {
    ritual.restart()
    closeReopened()
  }
  return (
    <PageFrame
      title="摔杯请卦"
      subtitle="Three Cups Tradition"
      onBack={reopened ? closeReopened : onBack}
      actions={
        <IconButton
          icon={Info}
          label="抽签与掷筊说明"
          aria-expanded={showsHelp}
          onClick={() => setShowsHelp(!showsHelp)}
        />
      }
    >
      {/* A reopened record has reached the last step. */}
      <Steps current={reopened ? 2 : ritual.step} />
      {reopened ? (
        <StickAndCups key={reopened.id} thrown={reopened} nickname={profile.nickname}>
          <Button onClick={restart}>重新开始流程</Button>
        </StickAndCups>
      ) : (
        <CurrentStep
          ritual={ritual}
          question={draft.question}
          onQuestion={(question) => edit({ question })}
          onRestart={restart}
          nickname={profile.nickname}
        />
      )}
      <CastHistory
        list={cupThrowHistory}
        title="典藏占卜记录"
        clearLabel="清空"
        locked={ritual.busy}
        draw={(thrown) => <CupHistoryCard {...thrown} />}
        onOpen={(thrown) => {
          setReopened(thrown)
          announce(`${thrown.result}，${thrown.meaning}`)
        }}
      />
      {showsHelp && <Help onClose={() => setShowsHelp(false)} />}
    </PageFrame>
  )
}

const STEPS = ['祈请', '求签', '掷筊']

const Steps = ({ current }: { current: number }) => (
  <ol className="mx-auto mt-6 grid max-w-64 grid-cols-3">
    {STEPS.map((name, step) => (
      <li
        key={name}
        aria-current={step === current ? 'step' : undefined}
        className={`grid justify-items-center gap-1.5 text-label ${step <= current ? 'text-paper' : 'text-faint'}`}
      >
        <span
          className={`nums grid size-[calc(2rem*var(--text-zoom))] place-items-center rounded-full border ${
            step <= current ? 'border-(--accent)' : 'border-line-strong'
          }`}
        >
          {step + 1}
        </span>
        {name}
      </li>
    ))}
  </ol>
)

type CurrentStepProps = {
  ritual: ReturnType<typeof useRitual>
  question: string
  onQuestion: (question: string) => void
  onRestart: () => void
  nickname: string
}

function CurrentStep({ ritual, question, onQuestion, onRestart, nickname }: CurrentStepProps) {
  const { step, stick, result, busy } = ritual
  if (step === 0) return <QuestionForm question={question} onChange={onQuestion} onDone={ritual.pray} />
  if (!stick) {
    return (
      <div className="mt-10">
        <StickTube isShaking={busy} />
        <Button kind="primary" className="mt-10 w-full" busy={busy} onClick={ritual.drawStick}>
          {busy ? '正在摇签...' : '摇动灵筒，求取灵签'}
        </Button>
      </div>
    )
  }
  return (
    <StickAndCups thrown={result ?? { lot: stick, question: question.trim() }} nickname={nickname} isInAir={busy}>
      {!result && (
        <Button kind="primary" busy={busy} onClick={() => ritual.throwCups(stick)}>
          {busy ? '正在掷筊确认...' : '掷筊请印 (3杯确认)'}
        </Button>
      )}
      {result && result.result !== '圣杯' && (
        <Button kind="primary" onClick={ritual.pickUpCups}>
          再掷一次 (求圣印)
        </Button>
      )}
      {result && <Button onClick={onRestart}>重新开始流程</Button>}
    </StickAndCups>
  )
}

type QuestionFormProps = { question: string; onChange: (question: string) => void; onDone: () => void }

const QuestionForm = ({ question, onChange, onDone }: QuestionFormProps) => (
  <Form onSubmit={onDone} className="mt-10">
    <div className="text-center">
      <h2 className="font-display text-title">诚心祈请</h2>
      <p className="mt-3 text-balance text-soft">闭目静心，在心中默念您的姓名、出生年月日以及您想请示的具体事项。</p>
    </div>
    <TextField label="所问之事" placeholder="心中所求之事（可选）" value={question} onChange={onChange} />
    <QuestionSafetyNotice always text={question} />
    <CastButton type="submit" kind="primary" question={question}>
      确认祈请，前往求签
    </CastButton>
  </Form>
)

type StickAndCupsProps = {
  /** Only the stick and the question until the cups have fallen, then the whole result. */
  thrown: CupThrowResult | Pick<CupThrowResult, 'lot' | 'question'>
  nickname: string
  isInAir?: boolean
  children: ReactNode
}

function StickAndCups({ thrown, nickname, isInAir = false, children }: StickAndCupsProps) {
  const fallen = 'result' in thrown ? thrown : undefined
  return (
    <div ref={bringIntoView} className="mt-10 scroll-mt-20">
      {thrown.question && <p className="mb-6 break-words text-center text-small text-soft">{thrown.question}</p>}
      {thrown.lot && <StickCard stick={thrown.lot} />}
      <div className="mt-10">
        <ThrownCups cups={fallen?.cups ?? UNTHROWN} isInAir={isInAir} />
      </div>
      <div className="mt-6 grid gap-3">
        {fallen && <CupVerdict key={fallen.id} {...fallen} />}
        <QuestionSafetyNotice text={thrown.question ?? ''} className="my-3" />
        {children}
      </div>
      {fallen?.result === '圣杯' && <Confirmation key={fallen.id} thrown={fallen} nickname={nickname} />}
    </div>
  )
}

const HELP = [
  ['1. 诚心祈请', '向心中所念之存在报上名号地址，阐述困惑。'],
  ['2. 摇筒求签', '随机求得一支灵签。此签仅为预选，需后续掷筊确认。'],
  [
    '3. 三杯确认 (3-Cup Rule)',
    '同时掷出三枚卦杯。阴阳交感（圣杯）即为确认；若皆平（笑杯）或皆凸（阴杯），则需重新祈请或重抽。',
  ],
] as const

const Help = ({ onClose }: { onClose: () => void }) => (
  <section ref={bringIntoView} className="mt-section">
    <SectionHead title="抽签与掷筊说明" />
    <dl className="grid gap-4 text-small">
      {HELP.map(([name, text]) => (
        <div key={name}>
          <dt>{name}</dt>
          <dd className="text-soft">{text}</dd>
        </div>
      ))}
    </dl>
    <p className="mt-4 text-faint text-label">* 命运掌握在自己手中，占卜仅供心理层面的趋势参考。</p>
    <Button small className="mt-4" onClick={onClose}>
      关闭说明
    </Button>
  </section>
)
