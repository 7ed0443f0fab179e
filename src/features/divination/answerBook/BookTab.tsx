import { useState } from 'react'
import { AiPanel } from '@/blocks/ai/AiPanel'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { mentionsHarm } from '@/blocks/chat/danger'
import { buildAnswerBookPrompt } from '@/services/prompts/answerBook'
import { ask } from '@/services/prompts/answers'
import { bringIntoView } from '@/ui/bringIntoView'
import { Button } from '@/ui/buttons'
import { TextArea } from '@/ui/fields'
import { createDraft, useDraft } from '@/ui/hooks/useDraft'
import { announce } from '@/ui/notices'
import { createId } from '@/utils/ids'
import { CastButton } from '../CastButton'
import { PlainLines } from '../PlainLines'
import { QuestionSafetyNotice } from '../QuestionSafetyNotice'
import { type DrawnAnswer, drawAnswer } from './answers'

const AI_SWITCHED_OFF = '已关闭 AI 解读。你可以先把这句答案当作“今天的方向”。'
const NO_ANSWER_DRAWN = '先翻开答案之书，再来解读它。'
const AI_UNREACHABLE = 'AI 暂时无法连接。你可以把这句答案当作“今日主题”，并选择一件小事去落实。'

/** The typed question, saved until an answer is drawn. */
const questionDraft = createDraft({ question: '' }, 'answer_book')

type OpenedAnswer = DrawnAnswer & {
  id: string
  /** Whether the user has asked for an interpretation. */
  isAsked: boolean
}

/** Answers a question with one sentence. While the page is open, a question gets the same answer all day. */
export function BookTab({ nickname, useAIInterpretation }: { nickname: string; useAIInterpretation: boolean }) {
  const [openedAt] = useState(() => new Date())
  const { draft, edit } = useDraft(questionDraft)
  const [drawn, setDrawn] = useState<OpenedAnswer>()
  const [notice, setNotice] = useState<string>()
  const reading = useAiAnswer({
    id: `answer_book:${drawn?.id ?? ''}`,
    ask: async () =>
      drawn && ask({ prompt: buildAnswerBookPrompt({ nickname, ...drawn }), label: 'AI Answer Book Error:' }),
    asked: drawn?.isAsked,
  })
  const busy = reading.status === 'waiting'
  const wasStopped = reading.status === 'idle' && reading.answer === undefined
  const openBook = () => {
    setNotice(undefined)
    const drawnAnswer = drawAnswer(draft.question, openedAt)
    setDrawn({ ...drawnAnswer, id: createId(), isAsked: false })
    announce(drawnAnswer.answer)
    // Clears the saved draft, but not the field.
    questionDraft.value = questionDraft.empty
  }
  const readAnswerBook = () => {
    if (!useAIInterpretation) {
      setNotice(AI_SWITCHED_OFF)
      return
    }
    if (!drawn) {
      setNotice(NO_ANSWER_DRAWN)
      return
    }
    setNotice(undefined)
    if (drawn.isAsked) reading.ask()
    // Makes `useAiAnswer` send the first request.
    else setDrawn({ ...drawn, isAsked: true })
  }
  return (
    <>
      <div className="mt-8 grid gap-5">
        <TextArea
          label="写下你的问题（可选）"
          showLabel
          rows={3}
          placeholder="例如：我该继续这段关系吗？我该换工作吗？"
          value={draft.question}
          onChange={(question) => edit({ question })}
        />
        <QuestionSafetyNotice always text={draft.question} />
        <CastButton kind="primary" question={draft.question} onClick={openBook}>
          翻开答案
        </CastButton>
      </div>
      <div hidden={mentionsHarm(draft.question)}>
        {drawn ? (
          <section key={drawn.id} ref={bringIntoView} className="mt-section scroll-mb-24 text-center">
            <h2 className="text-faint text-label">你的答案</h2>
            <p className="mt-4 text-balance font-display text-figure leading-snug">{drawn.answer}</p>
            <p className="mt-5 text-small text-soft">
              今日{drawn.dominantElement}气：用“{drawn.sheng}”补能量，避开“{drawn.ke}”的硬碰硬。
            </p>
          </section>
        ) : (
          <p className="mt-8 text-soft">翻开之后，不要立刻反驳它。先问问身体：这句话让你更紧，还是更松？</p>
        )}
        <Button className="mt-8 w-full" busy={busy} onClick={readAnswerBook}>
          AI解读答案
        </Button>
        {notice && (
          <p className="mt-6 text-soft" role="status">
            {notice}
          </p>
        )}
        {!notice && drawn?.isAsked && !wasStopped && (
          <div ref={bringIntoView} className="mt-8 scroll-mb-40">
            <AiPanel
              title="答案解读"
              reading={reading}
              local={reading.status === 'failed' ? AI_UNREACHABLE : ''}
              waiting="正在解读这句答案…"
              draw={(text) => <PlainLines text={text} />}
              asksElsewhere
            />
          </div>
        )}
      </div>
    </>
  )
}
