import { RefreshCw } from 'lucide-react'
import type { ReactNode } from 'react'
import { Button, IconButton } from '@/ui/buttons'
import { ContentRenderer } from '@/ui/ContentRenderer'
import { CopyButton } from '@/ui/CopyButton'
import { ErrorLine, WaitingLine } from '@/ui/states'
import type { AiAnswer } from './useAiAnswer'

type AiPanelProps = {
  title: string
  subtitle?: string
  reading: AiAnswer<string>
  /** The application's own text, which shows until there is an answer and whenever there is none. */
  local: string
  /** Names the work that is being done. */
  waiting: string
  /** What to say when the model did not answer; the local text stays below it. */
  failed?: string
  children?: ReactNode
}

/** Words from an AI model, as a note beside the page: they appear as they arrive, and another try is one tap away. */
export function AiPanel({
  title,
  subtitle,
  reading,
  local,
  waiting,
  failed = 'AI 暂时没有回应',
  children,
}: AiPanelProps) {
  const { answer, status, arriving, hasModel, ask, stop } = reading
  const text = arriving || answer || local
  return (
    <section className="ai" aria-busy={status === 'waiting'}>
      <div className="ai-head">
        <h3>
          {title}
          {subtitle && <small className="block pb-2 font-sans font-normal text-faint text-micro">{subtitle}</small>}
        </h3>
        {status === 'waiting' && (
          <Button kind="link" onClick={stop}>
            停止
          </Button>
        )}
        {status === 'failed' && (
          <Button kind="link" onClick={ask}>
            重试
          </Button>
        )}
        {status === 'idle' && (
          <>
            {answer && <CopyButton text={answer} />}
            <IconButton icon={RefreshCw} size={18} label={answer ? '重新生成' : '生成 AI 解读'} onClick={ask} />
          </>
        )}
      </div>
      {status === 'waiting' && !arriving && <WaitingLine text={waiting} />}
      {status === 'failed' && (
        <ErrorLine text={hasModel ? failed : '所选的 AI 模型还没有密钥，请在系统设置中填写'} className="mb-2" />
      )}
      {!(status === 'waiting' && !arriving && !answer) && (
        <div className="ai-text" data-streaming={arriving ? true : undefined}>
          <ContentRenderer content={text} format="markdown" />
        </div>
      )}
      {children}
    </section>
  )
}
