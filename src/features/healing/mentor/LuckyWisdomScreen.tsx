import { ChevronRight, Star, Trash2 } from 'lucide-react'
import { useState } from 'react'
import { AiFailure } from '@/blocks/ai/AiFailure'
import { StopButton } from '@/blocks/ai/StopButton'
import { HelpInDanger } from '@/blocks/chat/HelpInDanger'
import { bringIntoView } from '@/ui/bringIntoView'
import { Button, IconButton } from '@/ui/buttons'
import { FoldMark } from '@/ui/Collapsible'
import { ContentRenderer } from '@/ui/ContentRenderer'
import { TextArea } from '@/ui/fields'
import { useStored } from '@/ui/hooks/useStored'
import { useToday } from '@/ui/hooks/useToday'
import { useUnmount } from '@/ui/hooks/useUnmount'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { Row, Rows, RowText } from '@/ui/rows'
import { WaitingLine } from '@/ui/states'
import { formatDateTimeZh } from '@/utils/days'
import {
  askMentor,
  clearFinishedExchange,
  deleteEntry,
  type Exchange,
  exchange,
  LUCKY_WISDOM_PRESET_QUESTIONS,
  type LuckyWisdomEntry,
  luckyWisdomHistory,
  pickQuote,
  toggleFavorite,
  unsentQuestion,
} from './luckyWisdom'

const FILTERS = ['全部', '收藏'] as const

type LuckyWisdomScreenProps = { nickname: string; onBack: () => void }

/** An AI mentor: the user asks a question, or picks a preset one, and finds all answers in the history. */
export function LuckyWisdomScreen({ nickname, onBack }: LuckyWisdomScreenProps) {
  const question = useStored(unsentQuestion)
  const lastExchange = useStored(exchange)
  const [filter, setFilter] = useState<(typeof FILTERS)[number]>('全部')
  const [openId, setOpenId] = useState<string>()
  const isAsking = lastExchange?.stop !== undefined

  useUnmount(clearFinishedExchange)

  const askPreset = (preset: string) => {
    // Stays in the field until it is answered, for a retry, but doesn't replace text that the user has typed.
    if (!question.trim()) void unsentQuestion.write(preset)
    void askMentor(preset, nickname)
  }
  return (
    <PageFrame title="拿幸智慧" onBack={onBack} fill>
      <section className="pt-5">
        <p className="text-faint text-label">放过自己，拿起幸运</p>
        <p className="verse mt-2">{pickQuote(useToday())}</p>
      </section>

      <section className="mt-section">
        <SectionHead title="问墨川逻辑智慧" />
        <TextArea
          label="问墨川逻辑智慧"
          rows={4}
          placeholder="说出你当下最卡的一件事..."
          value={question}
          onChange={(text) => void unsentQuestion.write(text)}
        />
        <HelpInDanger always text={[question, lastExchange?.question].join('。')} className="mt-3" />
        <Button
          kind="primary"
          className="mt-3 w-full"
          busy={isAsking}
          disabled={!question.trim()}
          onClick={() => void askMentor(question, nickname)}
        >
          {isAsking ? '正在推演逻辑...' : '获取拿幸指引'}
        </Button>
        {lastExchange && <LastExchange key={lastExchange.question} lastExchange={lastExchange} />}
        <h3 className="mt-6 text-faint text-label">推荐问题</h3>
        <Rows>
          {LUCKY_WISDOM_PRESET_QUESTIONS.map((preset) => (
            <Row as="button" key={preset} disabled={isAsking} onClick={() => askPreset(preset)}>
              <RowText>{preset}</RowText>
              <ChevronRight size={18} className="text-faint" />
            </Row>
          ))}
        </Rows>
      </section>

      <section className="mt-section">
        <SectionHead title="提问记录">
          {FILTERS.map((each) => (
            <Button
              key={each}
              kind="link"
              aria-pressed={each === filter}
              className="aria-[pressed=false]:text-faint"
              onClick={() => setFilter(each)}
            >
              {each}
            </Button>
          ))}
        </SectionHead>
        <History onlyFavorites={filter === '收藏'} openId={openId} onOpen={setOpenId} />
      </section>
    </PageFrame>
  )
}

/** Stays here when it is saved in the history, so that the text doesn't move while the user reads. */
const LastExchange = ({ lastExchange: { question, answer, failure, stop } }: { lastExchange: Exchange }) => (
  <article ref={bringIntoView} className="ai mt-5" aria-busy={stop !== undefined}>
    <p className="text-small text-soft">问题：{question}</p>
    {failure === undefined ? (
      // The line stays when the stop button disappears, so that the text below it doesn't jump.
      <div className="-my-1 flex min-h-touch flex-wrap items-center justify-between gap-x-3">
        {stop && (
          <>
            <WaitingLine text="正在推演逻辑..." />
            <StopButton onStop={stop} />
          </>
        )}
      </div>
    ) : (
      <AiFailure failure={failure} fallback="AI 暂时不可用，请稍后再试。" className="my-2" />
    )}
    {answer && (
      <div className="ai-text" data-streaming={stop ? true : undefined}>
        <ContentRenderer content={answer} format="markdown" lineBreaks />
      </div>
    )}
  </article>
)

type HistoryProps = { onlyFavorites: boolean; openId?: string; onOpen: (id: string | undefined) => void }

function History({ onlyFavorites, openId, onOpen }: HistoryProps) {
  const entries = useStored(luckyWisdomHistory)
    .filter(({ isFavorite }) => isFavorite || !onlyFavorites)
    .toSorted((a, b) => b.createdAt - a.createdAt)
  if (entries.length === 0) return <p className="py-4 text-small text-soft">暂无记录，先问一个你最想解决的问题。</p>
  return (
    <Rows>
      {entries.map((entry) => {
        const isOpen = entry.id === openId
        return (
          <div key={entry.id}>
            <Row as="button" aria-expanded={isOpen} onClick={() => onOpen(isOpen ? undefined : entry.id)}>
              <RowText written>Q：{entry.question}</RowText>
              <FoldMark isOpen={isOpen} />
            </Row>
            {isOpen && <OpenEntry entry={entry} />}
          </div>
        )
      })}
    </Rows>
  )
}

const OpenEntry = ({ entry }: { entry: LuckyWisdomEntry }) => {
  const { id, question, answer, createdAt, isFavorite } = entry
  return (
    <article ref={bringIntoView} className="ai mb-4">
      <p className="whitespace-pre-wrap text-small text-soft">问题：{question}</p>
      <HelpInDanger text={question} className="mt-3" />
      <div className="ai-text mt-2">
        <ContentRenderer content={answer} format="markdown" lineBreaks />
      </div>
      <div className="flex items-center">
        <time className="nums flex-1 text-faint text-label">{formatDateTimeZh(new Date(createdAt))}</time>
        <IconButton
          icon={Star}
          size={18}
          label={isFavorite ? '取消收藏' : '收藏回答'}
          aria-pressed={isFavorite}
          className={isFavorite ? 'fill-gold text-gold' : ''}
          onClick={() => void toggleFavorite(id)}
        />
        <IconButton icon={Trash2} size={18} label="删除记录" onClick={() => deleteEntry(entry)} />
      </div>
    </article>
  )
}
