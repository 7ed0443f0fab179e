import { type ReactNode, useState } from 'react'
import { agentChats } from '@/services/agents/agentChatStore'
import { MAX_SAVED_ITEMS, savedAnswers, savedContent, sortNewestFirst } from '@/services/knowledge/savedContent'
import { useStored } from '@/ui/hooks/useStored'
import { SectionHead } from '@/ui/PageFrame'
import { Rows } from '@/ui/rows'
import { SearchField } from '@/ui/SearchField'
import { EmptyState } from '@/ui/states'
import { SavedItem } from './SavedItem'

/** The AI answers that the user has saved: a tab of the data centre. */
export function SavedContentScreen() {
  const items = sortNewestFirst(useStored(savedAnswers))
  const nameTag = useTagNames()
  const [chosenTag, setChosenTag] = useState<string>()
  const [search, setSearch] = useState('')
  const [expandedId, setExpandedId] = useState<string>()
  const tags = savedContent.getAllTags(items)
  // Without a filter if no answer has the chosen tag any more: the list would be empty, and no tag marked.
  const tag = tags.find((name) => name === chosenTag)
  const shown = items.filter((item) => {
    const hasTag = tag === undefined || item.tags.includes(tag)
    return hasTag && [item.content, item.query].some((text) => text.toLowerCase().includes(search.toLowerCase()))
  })
  return (
    <section className="mt-8">
      <SectionHead title="内容收藏">
        <span className="nums text-label text-faint">
          {items.length} / {MAX_SAVED_ITEMS}
        </span>
      </SectionHead>
      <SearchField name="搜索收藏" placeholder="搜索收藏内容..." value={search} onChange={setSearch} />
      {tags.length > 0 && (
        <div role="group" aria-label="标签" className="mt-4 flex flex-wrap gap-2">
          <TagChoice isChosen={tag === undefined} onChoose={() => setChosenTag(undefined)}>
            全部
          </TagChoice>
          {tags.map((name) => (
            <TagChoice
              key={name}
              isChosen={name === tag}
              onChoose={() => setChosenTag(name === tag ? undefined : name)}
            >
              #{nameTag(name)}
            </TagChoice>
          ))}
        </div>
      )}
      {items.length === 0 && <EmptyState emblem="藏" heading="暂无收藏内容" text="去首页 AI 搜索结果中添加吧。" />}
      {items.length > 0 && shown.length === 0 && <EmptyState emblem="寻" heading="没有找到匹配的内容。" />}
      <Rows as="ul" className="mt-3">
        {shown.map((item) => (
          <SavedItem
            key={item.id}
            item={item}
            nameTag={nameTag}
            isExpanded={item.id === expandedId}
            onToggle={() => setExpandedId(item.id === expandedId ? undefined : item.id)}
          />
        ))}
      </Rows>
    </section>
  )
}

/** Returns a function that names a tag: replies by agents are tagged with the agent's id. */
function useTagNames() {
  const { agents } = useStored(agentChats)
  return (tag: string) => agents.find(({ id }) => id === tag)?.name ?? tag
}

type TagChoiceProps = { isChosen: boolean; onChoose: () => void; children: ReactNode }

const TagChoice = ({ isChosen, onChoose, children }: TagChoiceProps) => (
  <button type="button" className="choice max-w-full px-3 wrap-anywhere" aria-pressed={isChosen} onClick={onChoose}>
    {children}
  </button>
)
