import { ChevronsUp, Sparkles } from 'lucide-react'
import { useRef, useState } from 'react'
import { ChoiceGroup } from '@/ui/fields'
import { Chip, Chips } from '@/ui/measures'
import { PageFrame } from '@/ui/PageFrame'
import { LongRows } from '@/ui/rows'
import { SearchField } from '@/ui/SearchField'
import { EmptyState } from '@/ui/states'
import { hueText } from '@/utils/hues'
import { ConceptSheet } from './ConceptSheet'
import type { ConceptExplanation } from './conceptDetails'
import {
  type ConceptFilter,
  findConcepts,
  PSYCHOLOGY_CONCEPT_CATEGORIES,
  PSYCHOLOGY_CONCEPTS,
  type PsychologyConcept,
} from './concepts'

const CATEGORIES = PSYCHOLOGY_CONCEPT_CATEGORIES.map(({ id, label, icon: Icon }) => ({
  value: id,
  label: (
    <>
      <Icon size={16} />
      {label}
    </>
  ),
}))
const ROWS_PER_SCREEN = 5

/** A searchable list of psychological concepts, each with an AI explanation. */
export function PsychologyKnowledgeScreen({ onBack }: { onBack: () => void }) {
  const [text, setText] = useState('')
  const [category, setCategory] = useState<ConceptFilter>('all')
  const [opened, setOpened] = useState<PsychologyConcept>()
  /** The explanations by concept id, including fallbacks, so that reopening a concept sends no new request. */
  const [shown] = useState(() => new Map<string, ConceptExplanation>())
  const list = useRef<HTMLDivElement>(null)
  const concepts = findConcepts(text, category)
  const scrollToStart = () => list.current?.closest('main')?.scrollTo(0, 0)
  return (
    <PageFrame title="心理·格" onBack={onBack} fill actions={<Chip>{PSYCHOLOGY_CONCEPTS.length}个概念</Chip>}>
      <div className="sticky top-0 z-10 -mx-gutter border-line border-b bg-ground px-gutter pt-3 pb-4 large-text:static sideways:static">
        <SearchField
          name="搜索概念"
          placeholder="搜索理论、效应或关键词..."
          value={text}
          onChange={(typed) => {
            setText(typed)
            scrollToStart()
          }}
        />
        <ChoiceGroup
          label="分类"
          className="mt-4 grid-cols-3 *:px-1"
          value={category}
          options={CATEGORIES}
          onChange={(chosen) => {
            setCategory(chosen)
            if (chosen !== category) scrollToStart()
          }}
        />
      </div>
      {concepts.length === 0 && <EmptyState emblem="心" heading="没有找到相关概念" />}
      <div ref={list}>
        <LongRows
          items={concepts}
          draw={(concept) => <ConceptRow key={concept.id} concept={concept} onOpen={() => setOpened(concept)} />}
        />
      </div>
      {concepts.length > ROWS_PER_SCREEN && <MoreBelow />}
      {opened && <ConceptSheet concept={opened} shown={shown} onClose={() => setOpened(undefined)} />}
    </PageFrame>
  )
}

type ConceptRowProps = { concept: PsychologyConcept; onOpen: () => void }

const ConceptRow = ({ concept, onOpen }: ConceptRowProps) => {
  const { title, subtitle, description, tags, icon: Icon, accentColor } = concept
  return (
    <li>
      <button type="button" className="flex w-full gap-4 py-5 text-left" onClick={onOpen}>
        <Icon size={24} className="mt-0.5" style={{ color: hueText(accentColor) }} />
        <span className="min-w-0 flex-1">
          <span className="flex flex-wrap items-center gap-x-3 gap-y-1">
            <span className="font-display font-semibold text-heading">{title}</span>
            <Chip line>{subtitle}</Chip>
          </span>
          <span className="mt-1.5 block text-small text-soft">{description}</span>
          <Chips words={tags} className="mt-3" />
          <span className="mt-3 flex items-center gap-1.5 text-faint text-label">
            <Sparkles size={14} />
            点击查看详情与 AI 解析
          </span>
        </span>
      </button>
    </li>
  )
}

/** A hint at the bottom of the screen. At the end of the list, the empty area below covers it. */
const MoreBelow = () => (
  <>
    <p className="sticky -bottom-section -mx-gutter flex h-12 items-center justify-center gap-2 border-line border-t bg-ground text-faint text-label">
      <ChevronsUp size={14} />
      上滑查看更多
      <ChevronsUp size={14} />
    </p>
    <div className="relative -mx-gutter -mt-12 -mb-section h-[calc(3rem+var(--spacing-section))] bg-ground" />
  </>
)
