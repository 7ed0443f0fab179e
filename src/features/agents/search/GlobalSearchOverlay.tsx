import { X } from 'lucide-react'
import { type KeyboardEvent, useLayoutEffect, useRef, useState } from 'react'
import { HelpInDanger } from '@/blocks/chat/HelpInDanger'
import type { UserProfile } from '@/services/profile/userProfile'
import { clearSearchHistory, rememberSearch, searchHistory } from '@/services/search/searchHistory'
import { Button, IconButton } from '@/ui/buttons'
import { isComposing } from '@/ui/composing'
import { offerUndo } from '@/ui/deletion'
import { Tabs } from '@/ui/fields'
import { useDebounced } from '@/ui/hooks/useDebounced'
import { useOnChange } from '@/ui/hooks/useOnChange'
import { useStored } from '@/ui/hooks/useStored'
import { ModalLayer } from '@/ui/Modal'
import { announce } from '@/ui/notices'
import { SearchField } from '@/ui/SearchField'
import { Sky } from '@/ui/Sky'
import { ignoreSecondTap } from '@/ui/secondTap'
import { clamp } from '@/utils/numbers'
import { FeatureOffers, FeatureResults, getResultId, NO_RESULTS, RESULTS_ID } from './FeatureResults'
import { findFeatures } from './findFeatures'
import { QuestionOffers, useSuggestedQuestions } from './QuestionOffers'
import { SearchAnswer } from './SearchAnswer'
import type { NavigateAction, SearchIndexEntry } from './searchIndex'
import { useSearchAnswer } from './useSearchAnswer'

const TABS = [
  { id: 'app', label: '功能' },
  { id: 'ai', label: 'AI' },
] as const
type TabId = (typeof TABS)[number]['id']

const PLACEHOLDERS: Readonly<Record<TabId, string>> = {
  app: '搜索应用功能，例如：运势、专注、待办…',
  ai: '问我点什么，例如：今日运势…',
}
const KEY_HINTS: Readonly<Record<TabId, string>> = {
  app: '回车打开选中功能 · Esc 关闭',
  ai: '回车发送提问 · Esc 关闭',
}
const MAX_RECENT = 10
/** A screen reader that still reads the typed letters would be interrupted. */
const ANNOUNCEMENT_DELAY_MS = 800

type GlobalSearchOverlayProps = {
  open: boolean
  profile: UserProfile
  onClose: () => void
  onNavigate: (action: NavigateAction) => void
}

/** Finds features by name, and lets the AI answer questions with the user's data. */
export const GlobalSearchOverlay = ({ open, ...search }: GlobalSearchOverlayProps) => open && <OpenSearch {...search} />

function OpenSearch({ profile, onClose, onNavigate }: Omit<GlobalSearchOverlayProps, 'open'>) {
  const [tab, setTab] = useState<TabId>('app')
  const [query, setQuery] = useState('')
  const [markedIndex, setMarkedIndex] = useState(0)
  const layer = useRef<HTMLDivElement>(null)
  const history = useStored(searchHistory)
  const suggested = useSuggestedQuestions(profile)
  const { question, reading, ask } = useSearchAnswer(profile)
  const isBlank = query.trim() === ''
  const isAnswering = reading.status === 'waiting'
  const results = tab === 'app' ? findFeatures(query) : []
  const hasResults = results.length > 0

  useLayoutEffect(
    () => void document.getElementById(getResultId(markedIndex))?.scrollIntoView({ block: 'nearest' }),
    [markedIndex],
  )

  const typedQuery = useDebounced(query, ANNOUNCEMENT_DELAY_MS)
  useOnChange(typedQuery, () => {
    if (tab !== 'app' || isBlank) return
    announce(hasResults ? `功能建议 ${results.length} 个` : NO_RESULTS)
  })

  const changeQuery = (text: string) => {
    setQuery(text)
    setMarkedIndex(0)
  }
  /** Called by the button of a recent search, which is then replaced by the results. */
  const search = (text: string) => {
    changeQuery(text)
    ignoreSecondTap()
  }
  const chooseTab = (id: TabId) => {
    setTab(id)
    setMarkedIndex(0)
  }
  const navigateAndClose = (action: NavigateAction) => {
    onNavigate(action)
    onClose()
  }
  const openEntry = ({ action }: SearchIndexEntry, searched = query) => {
    rememberSearch('app', searched)
    navigateAndClose(action)
  }
  const submitQuestion = (text: string) => {
    if (text.trim() === '') return
    changeQuery(text)
    rememberSearch('ai', text)
    ask(text.trim())
    ignoreSecondTap()
    // Closes the phone's keyboard, to make room for the answer.
    layer.current?.focus({ preventScroll: true })
  }
  const onKeyDown = (event: KeyboardEvent) => {
    if (isComposing(event)) return
    const step = { ArrowDown: 1, ArrowUp: -1 }[event.key]
    if (step && hasResults) {
      event.preventDefault()
      setMarkedIndex(clamp(markedIndex + step, 0, results.length - 1))
    }
    // Enter on a focused button or link only presses that one.
    const isOnControl = event.target instanceof HTMLButtonElement || event.target instanceof HTMLAnchorElement
    if (event.key !== 'Enter' || isOnControl) return
    // Closing returns the focus to the search button, and the key that is still pressed would click it.
    event.preventDefault()
    const result = results[markedIndex]
    if (result) openEntry(result)
    // Enter with Shift doesn't send a question, as in the chat, where it begins a new line.
    if (tab === 'ai' && !event.shiftKey && !isAnswering) submitQuestion(query)
  }
  return (
    <ModalLayer label="搜索" onDismiss={onClose} opensAfterPaint ignoresBackdropTap={isAnswering}>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: handles the keys of all elements inside. */}
      <div
        ref={layer}
        tabIndex={-1}
        className="modal-page isolate flex h-dvh w-full flex-col outline-0 modal-rise"
        onKeyDown={onKeyDown}
      >
        <Sky />
        <header className="flex items-center gap-1">
          <div className="flex-1">
            <h2 className="page-title">搜索</h2>
            <p className="page-sub">应用功能 · AI 搜索</p>
          </div>
          <Button kind="link" disabled={history.app.length + history.ai.length === 0} onClick={clearHistory}>
            清空记录
          </Button>
          <IconButton icon={X} label="关闭" className="at-edge" onClick={onClose} />
        </header>
        <div className="mt-2 flex items-center gap-4 *:first:flex-1">
          <Tabs label="搜索范围" value={tab} tabs={TABS} onChange={chooseTab} />
          {tab === 'ai' && (
            <Button kind="primary" small disabled={isBlank || isAnswering} onClick={() => submitQuestion(query)}>
              {isAnswering ? '思考中…' : '提问'}
            </Button>
          )}
        </div>
        <SearchField
          name="搜索"
          autoFocus
          placeholder={PLACEHOLDERS[tab]}
          value={query}
          onChange={changeQuery}
          role={hasResults ? 'combobox' : undefined}
          aria-expanded={hasResults || undefined}
          aria-controls={hasResults ? RESULTS_ID : undefined}
          aria-activedescendant={hasResults ? getResultId(markedIndex) : undefined}
        />
        <HelpInDanger text={tab === 'ai' && question ? `${question.text}\n${query}` : query} className="mt-4" />
        <div className="modal-body flex flex-1 flex-col pt-6">
          {tab === 'app' && isBlank && (
            <FeatureOffers
              recent={history.app.slice(0, MAX_RECENT)}
              onSearch={search}
              onOpen={(entry) => openEntry(entry, entry.label)}
            />
          )}
          {tab === 'app' && !isBlank && (
            <FeatureResults results={results} marked={markedIndex} onMark={setMarkedIndex} onOpen={openEntry} />
          )}
          {tab === 'ai' && isBlank && (
            <QuestionOffers suggested={suggested} recent={history.ai.slice(0, MAX_RECENT)} onAsk={submitQuestion} />
          )}
          {tab === 'ai' && <SearchAnswer question={question} reading={reading} onOpen={navigateAndClose} />}
          <p className="mt-auto pt-section text-center text-faint text-micro">{KEY_HINTS[tab]}</p>
        </div>
      </div>
    </ModalLayer>
  )
}

function clearHistory() {
  const restore = clearSearchHistory()
  offerUndo('已清空搜索记录', restore)
}
