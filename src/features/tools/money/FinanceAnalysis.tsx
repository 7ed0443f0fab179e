import { AiPanel } from '@/blocks/ai/AiPanel'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { type FinanceAnalysisInput, generateFinanceAnalysis } from '@/services/prompts/finance'
import { ContentRenderer } from '@/ui/ContentRenderer'
import { useDebounced } from '@/ui/hooks/useDebounced'
import { fnv1a32 } from '@/utils/random'

/** Debounces the AI request while the user steps through the months. */
const DEBOUNCE_MS = 500

type FinanceAnalysisProps = { input: FinanceAnalysisInput; local: string }

export function FinanceAnalysis({ input, local }: FinanceAnalysisProps) {
  const id = `finance_${fnv1a32(JSON.stringify(input))}`
  const debouncedId = useDebounced(id, DEBOUNCE_MS)
  const reading = useAiAnswer({ id, ask: () => generateFinanceAnalysis(input), auto: debouncedId === id })
  return (
    <div className="mt-section">
      <AiPanel
        title="AI 财务助手"
        reading={reading}
        local={local}
        copiesLocal
        waiting="分析中..."
        draw={(text, isLocal) => (
          <ContentRenderer content={isLocal ? `「${text}」` : text} format="markdown" lineBreaks />
        )}
      />
    </div>
  )
}
