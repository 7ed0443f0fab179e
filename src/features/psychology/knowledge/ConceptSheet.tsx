import { AiFailure } from '@/blocks/ai/AiFailure'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import type { ConceptDetail } from '@/services/prompts/conceptDetail'
import { Button } from '@/ui/buttons'
import { Modal } from '@/ui/Modal'
import { Chip, Chips } from '@/ui/measures'
import { WaitingLine } from '@/ui/states'
import type { Tint } from '@/ui/tint'
import { hueText } from '@/utils/hues'
import {
  CONCEPT_SOURCE_LABELS,
  type ConceptExplanation,
  cacheConceptDetail,
  getConceptDetail,
  getConceptSignature,
  getLocalExplanation,
  readConceptDetail,
} from './conceptDetails'
import type { PsychologyConcept } from './concepts'

type ConceptSheetProps = {
  concept: PsychologyConcept
  /** The explanations shown since the screen opened, by concept id. */
  shown: Map<string, ConceptExplanation>
  onClose: () => void
}

/** A concept with its AI explanation, which is requested when the sheet opens. */
export function ConceptSheet({ concept, shown, onClose }: ConceptSheetProps) {
  const { id, title, subtitle, description, icon: Icon, accentColor } = concept
  const reading = useAiAnswer({
    id: `concept::${id}::${getConceptSignature(concept)}`,
    asked: true,
    read: () => shown.get(id) ?? readConceptDetail(concept),
    ask: () => getConceptDetail(concept),
    keep: (explanation) => {
      shown.set(id, explanation)
      cacheConceptDetail(concept, explanation)
    },
  })
  const { answer, showsText } = reading
  const isBusy = reading.status === 'waiting'
  // `getConceptDetail` never rejects: after a failure, it resolves to the local explanation.
  const hasFailed = answer?.source === 'fallback' && !isBusy
  const local = getLocalExplanation(concept)
  // While a slow request runs, the local explanation is shown, too.
  const explanation = answer ?? (showsText ? local : undefined)
  return (
    <Modal title={title} onClose={onClose}>
      <p className="text-faint text-label">心理学概念详情</p>
      <p className="mt-5 flex items-center gap-2 text-small" style={{ color: hueText(accentColor) }}>
        <Icon size={20} />
        {subtitle}
      </p>
      <p className="verse mt-2 break-normal">{description}</p>
      <section className="ai mt-6" aria-busy={isBusy}>
        <div className="ai-head">
          <h3>AI 解析结果</h3>
          {explanation && <Chip>{CONCEPT_SOURCE_LABELS[explanation.source]}</Chip>}
          {hasFailed && (
            <Button kind="link" onClick={reading.ask}>
              重试
            </Button>
          )}
        </div>
        {isBusy && <WaitingLine text="正在调用 AI 解析概念..." className="mb-4" />}
        {hasFailed && <AiFailure failure={answer.failure} fallback="解析失败，请稍后重试" className="mb-3" />}
        {explanation ? (
          <Explanation {...explanation} />
        ) : (
          // Reserves the height of the explanation while it loads.
          <div className="invisible" aria-hidden>
            <Explanation {...local} mechanism={local.summary} example={local.summary} />
          </div>
        )}
      </section>
    </Modal>
  )
}

const RISK_TINTS: Readonly<Record<ConceptDetail['riskLevel'], Tint>> = { 低: 'jade', 中: 'ochre', 高: 'cinnabar' }

const Explanation = (detail: ConceptDetail) => (
  <div className="grid gap-5">
    <Passage title="核心解释">{detail.summary}</Passage>
    <Passage title="形成机制">{detail.mechanism}</Passage>
    <Passage title="生活示例">{detail.example}</Passage>
    <section>
      <h4 className="flex flex-wrap items-center justify-between gap-x-3 text-faint text-label">
        行动建议
        <span>
          风险等级：<Chip tint={RISK_TINTS[detail.riskLevel]}>{detail.riskLevel}</Chip>
        </span>
      </h4>
      <ol className="ai-text mt-1 grid list-decimal gap-1 pl-5 marker:text-faint">
        {detail.actionTips.map((tip, index) => (
          <li key={index}>{tip}</li>
        ))}
      </ol>
    </section>
    <Passage title="常见误解提醒">{detail.misunderstanding}</Passage>
    <Words title="标签" words={detail.tags} />
    <Words title="关键词" words={detail.keywords} />
  </div>
)

const Passage = ({ title, children }: { title: string; children: string }) =>
  children && (
    <section>
      <h4 className="text-faint text-label">{title}</h4>
      <p className="ai-text mt-1">{children}</p>
    </section>
  )

const Words = ({ title, words }: { title: string; words: readonly string[] }) => (
  <section>
    <h4 className="text-faint text-label">{title}</h4>
    <Chips words={words} wraps className="mt-2" />
  </section>
)
