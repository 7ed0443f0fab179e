import { type ReactNode, useState } from 'react'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { getHexagramLines, type Hexagram } from '@/services/catalogue/hexagrams'
import { generateHexagramReading } from '@/services/prompts/hexagram'
import { bringIntoView } from '@/ui/bringIntoView'
import { Button } from '@/ui/buttons'
import { Form, TextArea } from '@/ui/fields'
import { HexagramFigure } from '@/ui/HexagramFigure'
import { createDraft, useDraft } from '@/ui/hooks/useDraft'
import { announce } from '@/ui/notices'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { RowText } from '@/ui/rows'
import { CastButton } from '../CastButton'
import { CastHistory } from '../CastHistory'
import { CastReading } from '../CastReading'
import { readingInRecord } from '../castRecords'
import { describeHexagram } from '../iching/descriptions'
import { findMovingLines, LINE_NAMES, LINE_VALUES, type LineValue, nameCast, recoverLines } from '../iching/lines'
import { QuestionSafetyNotice } from '../QuestionSafetyNotice'
import { LineColumn } from './LineColumn'
import {
  createTakashimaRecord,
  getHexagrams,
  LOCAL_READING,
  type TakashimaRecord,
  takashimaHistory,
} from './takashimaCasts'
import { useCasting } from './useCasting'

/** The typed question, saved until its lines have been cast. */
const questionDraft = createDraft({ question: '' }, 'takashima')

type TakashimaDivinationScreenProps = { onBack: () => void; useAIInterpretation: boolean }

/** Casts six lines for a question, with the odds of yarrow stalks, and interprets the hexagram. */
export function TakashimaDivinationScreen({ onBack, useAIInterpretation }: TakashimaDivinationScreenProps) {
  const { draft, edit, clear } = useDraft(questionDraft)
  const [shown, setShown] = useState<{ cast: TakashimaRecord; isNew: boolean }>()
  const open = (cast: TakashimaRecord, isNew: boolean) => {
    setShown({ cast, isNew })
    announce(nameCast(cast))
  }
  const { lines, castTakashimaLines } = useCasting((lines) => {
    const analysis = useAIInterpretation ? '' : LOCAL_READING
    const cast = createTakashimaRecord({ question: draft.question, lines, analysis })
    void takashimaHistory.add(cast)
    open(cast, true)
    clear()
  })
  const isCasting = lines !== undefined
  return (
    <PageFrame title="高岛易断" subtitle="Takashima Divination" onBack={onBack}>
      {shown ? (
        <Result key={shown.cast.id} {...shown} onReset={() => setShown(undefined)} />
      ) : (
        <Form onSubmit={castTakashimaLines} className="pt-6">
          <div className="text-center">
            <h2 className="font-display text-title">诚心占卜</h2>
            <p className="mt-1 text-small text-soft">不动不占，不疑不占</p>
          </div>
          <TextArea
            label="所问之事"
            placeholder="请输入您要占问的事情（一事一问）..."
            rows={3}
            value={draft.question}
            onChange={(question) => edit({ question })}
            disabled={isCasting}
          />
          <QuestionSafetyNotice always text={draft.question} />
          <CastButton
            type="submit"
            kind="primary"
            question={draft.question}
            busy={isCasting}
            disabled={!draft.question.trim()}
          >
            {isCasting ? '演算中...' : '开始占卜'}
          </CastButton>
        </Form>
      )}
      {lines && <Casting question={draft.question} lines={lines} />}
      <CastHistory
        list={takashimaHistory}
        title="最近占卜记录"
        clearLabel="清空"
        locked={isCasting}
        draw={(cast) => <PastCast cast={cast} />}
        onOpen={(cast) => open(cast, false)}
      />
    </PageFrame>
  )
}

function Casting({ question, lines }: { question: string; lines: readonly LineValue[] }) {
  const log = [
    '诚心静虑，感格神明...',
    `所问：${question}`,
    '大衍之数五十，其用四十有九...',
    ...lines.map((line, index) => `第${LINE_NAMES[index]}：${LINE_VALUES[line].name} (${LINE_VALUES[line].symbol})`),
  ]
  return (
    <section className="mt-8">
      <HexagramCard title="本卦">
        <p className="py-3 text-small text-soft">正在感应乾坤...</p>
      </HexagramCard>
      <LineColumn lines={lines} />
      <ol className="mt-6 max-h-40 overflow-y-auto text-label text-soft" role="log" aria-label="演算过程">
        {log.map((text, index) => (
          <li key={index} ref={index === log.length - 1 ? bringIntoView : undefined} className="break-words">
            &gt; {text}
          </li>
        ))}
      </ol>
    </section>
  )
}

type ResultProps = {
  cast: TakashimaRecord
  /** Requests the reading automatically. A reopened cast has a button for it instead. */
  isNew: boolean
  onReset: () => void
}

function Result({ cast, isNew, onReset }: ResultProps) {
  const { primary, changed } = getHexagrams(cast)
  const lines = recoverLines(primary, changed)
  const moving = findMovingLines(lines)
  const movingLines = moving.map((index) => `${LINE_NAMES[index]}动`).join(' ')
  const reading = useAiAnswer({
    id: `takashima:${cast.id}`,
    ...readingInRecord(takashimaHistory, cast.id, 'analysis'),
    ask: () =>
      generateHexagramReading(cast.question, primary.name, changed?.name ?? null, [movingLines], moving.length > 0),
    auto: isNew,
    followsTap: isNew,
  })
  return (
    <>
      <div ref={bringIntoView} className="flex scroll-mt-20 items-start gap-3 pt-4">
        <div className="min-w-0 flex-1">
          <h2 className="text-faint text-label">所问之事</h2>
          <p className="line-clamp-2 break-words">{cast.question}</p>
        </div>
        <Button kind="link" onClick={onReset}>
          重新占卜
        </Button>
      </div>
      <QuestionSafetyNotice text={cast.question} className="mt-4" />
      <div className="mt-6 grid grid-cols-[repeat(auto-fit,minmax(calc(6em*var(--text-zoom)),1fr))] gap-6">
        <HexagramCard title="本卦" hexagram={primary} />
        {changed && <HexagramCard title="变卦" hexagram={changed} />}
      </div>
      <LineColumn lines={lines} />
      <section className="mt-section">
        <SectionHead title="卦辞" />
        <p className="font-display text-heading leading-relaxed">{describeHexagram(primary)}</p>
      </section>
      <div className="mt-8">
        <CastReading
          title="高岛易断 · 大师解卦"
          reading={reading}
          local={LOCAL_READING}
          waiting="大师正在推演吉凶，请稍候..."
        />
      </div>
    </>
  )
}

type HexagramCardProps = { title: string; hexagram?: Hexagram; children?: ReactNode }

const HexagramCard = ({ title, hexagram, children }: HexagramCardProps) => (
  <div className="flex flex-col items-center text-center">
    <h3 className="mb-3 text-faint text-label">{title}</h3>
    {hexagram && (
      <>
        <HexagramFigure lines={getHexagramLines(hexagram)} size={72} />
        <p className="mt-3 font-display text-display">{hexagram.name}</p>
        <p className="text-small text-soft">{hexagram.nature}</p>
      </>
    )}
    {children}
  </div>
)

const PastCast = ({ cast }: { cast: TakashimaRecord }) => (
  <>
    <HexagramFigure lines={getHexagramLines(getHexagrams(cast).primary)} />
    <RowText note={<span className="block truncate">“{cast.question}”</span>}>{nameCast(cast)}</RowText>
    <time className="nums text-faint text-label">{cast.time}</time>
  </>
)
