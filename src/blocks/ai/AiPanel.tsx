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
  /** The application's own text, which shows until there is an answer and whenever there is none. */
  local: string
  /** Whether the local text is one to keep, and no mere hint at what the page can do. */
  copiesLocal?: boolean
  /** Names the work that is being done. */
  waiting: string
  /** Stands where nothing is known of the reason of a failure. */
  otherwise?: string
  /** Draws a text that is no Markdown. */
  draw?: (text: string) => ReactNode
  /** The page has a button of its own that asks. */
  asksElsewhere?: boolean
  /** Where "复制" alone would not tell that more is copied than is seen at once. */
  copyLabel?: string
  children?: ReactNode
}

const drawMarkdown = (text: string) => <ContentRenderer content={text} format="markdown" lineBreaks />

/** Words from an AI model, as a note beside the page: they appear as they arrive, and another try is one tap away. */
export function AiPanel({
  title,
  subtitle,
  reading,
  local,
  copiesLocal,
  waiting,
  otherwise,
  draw = drawMarkdown,
  asksElsewhere,
  copyLabel,
  children,
}: AiPanelProps) {
  const { answer, status, arriving, standIn, failure, showsText, ask, stop } = reading
  const busy = status === 'waiting'
  const settled = answer || standIn || local
  const copied = copiesLocal ? settled : status === 'idle' && answer
  const showsSettled = !arriving && (answer !== undefined || showsText)
  const panel = useRef<HTMLElement>(null)
  const [height, setHeight] = useState<number>()
  // What lies below must not jump while the panel asks.
  const askAnew = () => {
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
            {showsSettled && <i className="spinner" role="status" aria-label={waiting} />}
          </StopButton>
        )}
        {!busy && copied && <CopyButton text={copied} label={copyLabel} />}
        {status === 'failed' && !asksElsewhere && (
          <Button kind="link" onClick={askAnew}>
            重试
          </Button>
        )}
        {status === 'idle' && !asksElsewhere && (
          <IconButton icon={RefreshCw} size={18} label={answer ? '重新生成' : '生成 AI 解读'} onClick={askAnew} />
        )}
      </div>
      {status === 'failed' && <AiFailure failure={failure} otherwise={otherwise} className="mb-2" />}
      {busy && !showsSettled ? (
        // The text that it replaces goes on holding the height, so that nothing below jumps.
        <div className="grid *:[grid-area:1/1]">
          <div className="invisible" aria-hidden>
            <div className="ai-text">{draw(settled)}</div>
          </div>
          {arriving ? (
            <div className="ai-text" data-streaming>
              {draw(arriving)}
            </div>
          ) : (
            <WaitingLine text={waiting} className="self-start" />
          )}
        </div>
      ) : (
        <div className="ai-text">{draw(settled)}</div>
      )}
      {children}
    </section>
  )
}
