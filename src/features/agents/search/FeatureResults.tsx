import type { ButtonHTMLAttributes } from 'react'
import { Button } from '@/ui/buttons'
import { SectionHead } from '@/ui/PageFrame'
import { RowText } from '@/ui/rows'
import { EmptyState } from '@/ui/states'
import { SEARCH_INDEX, type SearchIndexEntry } from './searchIndex'

const MAX_COMMON = 8
const COMMON_ENTRIES = SEARCH_INDEX.filter(({ kind }) => kind === 'feature').slice(0, MAX_COMMON)
const KIND_LABELS = { feature: '功能', point: '功能点' }
export const NO_RESULTS = '没有找到匹配的功能。'
export const RESULTS_ID = 'search-results'
export const getResultId = (index: number) => `${RESULTS_ID}-${index}`

type FeatureTileProps = ButtonHTMLAttributes<HTMLButtonElement> & { entry: SearchIndexEntry; note: string }

const FeatureTile = ({ entry: { icon: Icon, label }, note, ...button }: FeatureTileProps) => (
  <button type="button" {...button} className="choice justify-start gap-2.5 px-3 py-2 text-left">
    <Icon size={20} />
    <RowText note={note}>
      <span className="text-paper">{label}</span>
    </RowText>
  </button>
)

const GRID = 'grid grid-cols-2 gap-2 large-text:grid-cols-1'

type FeatureResultsProps = {
  results: readonly SearchIndexEntry[]
  /** The index of the result that Enter opens. */
  marked: number
  onMark: (index: number) => void
  onOpen: (entry: SearchIndexEntry) => void
}

export const FeatureResults = ({ results, marked, onMark, onOpen }: FeatureResultsProps) =>
  results.length === 0 ? (
    <EmptyState emblem="寻" heading={NO_RESULTS} text="试试输入：运势 / 专注 / 待办 / 黄历 / 塔罗" />
  ) : (
    <section>
      <SectionHead title="功能建议" />
      <div id={RESULTS_ID} role="listbox" aria-label="功能建议" className={GRID}>
        {results.map((entry, index) => (
          <FeatureTile
            key={entry.label}
            id={getResultId(index)}
            role="option"
            aria-selected={index === marked}
            entry={entry}
            note={KIND_LABELS[entry.kind]}
            onPointerMove={() => onMark(index)}
            onClick={() => onOpen(entry)}
          />
        ))}
      </div>
    </section>
  )

type FeatureOffersProps = {
  recent: readonly string[]
  onSearch: (text: string) => void
  onOpen: (entry: SearchIndexEntry) => void
}

/** Recent searches and common features, shown while the search field is empty. */
export const FeatureOffers = ({ recent, onSearch, onOpen }: FeatureOffersProps) => (
  <>
    {recent.length > 0 && (
      <section className="mb-section">
        <SectionHead title="最近搜索" />
        <div className="flex flex-wrap gap-2">
          {recent.map((text) => (
            <Button key={text} small className="max-w-full" onClick={() => onSearch(text)}>
              <span className="truncate leading-normal">{text}</span>
            </Button>
          ))}
        </div>
      </section>
    )}
    <section>
      <SectionHead title="常用入口" />
      <div className={GRID}>
        {COMMON_ENTRIES.map((entry) => (
          <FeatureTile key={entry.label} entry={entry} note="打开功能页面" onClick={() => onOpen(entry)} />
        ))}
      </div>
    </section>
  </>
)
