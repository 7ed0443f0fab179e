import { RefreshCw } from 'lucide-react'
import { type ReactNode, useRef, useState } from 'react'
import { Button, IconButton } from '@/ui/buttons'
import { ContentRenderer } from '@/ui/ContentRenderer'
import { CopyButton } from '@/ui/CopyButton'
import { WaitingLine } from '@/ui/states'
import { AiFailure } from './AiFailure'
import { StopButton } from './StopButton'
import type { AiAnswer } from './useAiAnswer'

type AiPanelProps = {
  title: string
  subtitle?: string
  reading: AiAnswer<string>
  /** The application's own text, shown while there is no AI answer. */
  local: string
  /** Whether the local text is worth copying, and not only a hint at what the AI can do here. */
  copiesLocal?: boolean
  /** Names the current work, such as "正在解读". */
  waiting: string
  /** Shown if a request fails for an unknown reason. */
  fallback?: string
  /** Renders the answer or, if `isLocal`, the local text; by default as Markdown. */
  draw?: (text: string, isLocal: boolean) => ReactNode
  /** Hides the buttons that send a request, if the page has one of its own. */
  asksElsewhere?: boolean
  /** Label of the copy button, such as "复制全文" if it copies more than is visible. */
  copyLabel?: string
  children?: ReactNode
}

const drawMarkdown = (text: string) => <ContentRenderer content={text} format="markdown" lineBreaks />

/** Shows an AI answer as it streams in, with buttons to stop, retry, regenerate and copy it. */
export function AiPanel({
  title,
  subtitle,
  reading,
  local,
  copiesLocal,
  waiting,
  fallback,
  draw = drawMarkdown,
  asksElsewhere,
  copyLabel,
  children,
}: AiPanelProps) {
  const { answer, status, arriving, standIn, failure, showsText, ask, stop, spokenText } = reading
  const busy = status === 'waiting'
  const isLocal = !answer && !standIn
  const settledText = answer || standIn || local
  const copiedText = copiesLocal ? settledText : answer
  // Until the new answer begins to arrive, a previous one stays visible; the local text may be hidden.
  const showsSettledText = !arriving && (answer !== undefined || showsText)
  const panel = useRef<HTMLElement>(null)
  const [height, setHeight] = useState<number>()
  // The error message and the children may disappear while waiting. The panel keeps its height meanwhile, so that the
  // content below doesn't jump.
  const askAgain = () => {
    setHeight(panel.current?.getBoundingClientRect().height)
    ask()
  }
  return (
    <section ref={panel} className="ai" aria-busy={busy} style={{ minHeight: busy ? height : undefined }}>
      <div className="ai-head">
        <h3>
          {title}
          {subtitle && <small className="block pb-2 font-sans font-normal text-faint text-micro">{subtitle}</small>}
        </h3>
        {busy && (
          <StopButton onStop={stop}>
            {showsSettledText && <i className="spinner" role="status" aria-label={waiting} />}
          </StopButton>
        )}
        {!busy && copiedText && <CopyButton text={copiedText} label={copyLabel} />}
        {status === 'failed' && !asksElsewhere && (
          <Button kind="link" onClick={askAgain}>
            重试
          </Button>
        )}
        {status === 'idle' && !asksElsewhere && (
          <IconButton icon={RefreshCw} size={18} label={answer ? '重新生成' : '生成 AI 解读'} onClick={askAgain} />
        )}
      </div>
      {status === 'failed' && <AiFailure failure={failure} fallback={fallback} className="mb-2" />}
      {busy && !showsSettledText ? (
        // An automatic request has no measured height to keep: the invisible text reserves the space for the answer.
        <div className="grid *:[grid-area:1/1]">
          <div className="invisible" aria-hidden>
            <div className="ai-text">{draw(settledText, isLocal)}</div>
          </div>
          {arriving ? (
            <div className="ai-text" data-streaming>
              {draw(arriving, false)}
            </div>
          ) : (
            <WaitingLine text={waiting} className="self-start" />
          )}
        </div>
      ) : (
        <div ref={spokenText} className="ai-text">
          {draw(settledText, isLocal)}
        </div>
      )}
      {children}
    </section>
  )
}
