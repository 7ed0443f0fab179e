import { Plus, Tags, Trash2, X } from 'lucide-react'
import { useState } from 'react'
import { type SavedAnswer, savedContent } from '@/services/knowledge/savedContent'
import { Button, IconButton } from '@/ui/buttons'
import { ContentRenderer } from '@/ui/ContentRenderer'
import { askToDelete } from '@/ui/deletion'
import { Form, TextField } from '@/ui/fields'
import { alertIfNotSaved, DATA_UNCHANGED, INPUT_STAYS } from '@/ui/saving'
import { withoutMarkdown } from '@/utils/markdown'

type SavedItemProps = {
  item: SavedAnswer
  nameTag: (tag: string) => string
  isExpanded: boolean
  onToggle: () => void
}

export function SavedItem({ item, nameTag, isExpanded, onToggle }: SavedItemProps) {
  const { query, content, tags, createdAt } = item
  return (
    <li className="py-3">
      <button type="button" className="block w-full text-left" aria-expanded={isExpanded} onClick={onToggle}>
        <span className={`block font-medium ${isExpanded ? 'wrap-anywhere' : 'truncate'}`}>{query}</span>
        {!isExpanded && (
          <span className="mt-1 line-clamp-2 text-small text-soft wrap-anywhere">{withoutMarkdown(content)}</span>
        )}
        <span className="mt-2 flex flex-wrap items-center gap-x-3 gap-y-1 text-faint text-label">
          {tags.length > 0 ? (
            tags.map((tag) => (
              <span key={tag} className="wrap-anywhere">
                #{nameTag(tag)}
              </span>
            ))
          ) : (
            <span>无标签</span>
          )}
          {/* 0 if the time is unknown. */}
          {createdAt > 0 && <time className="nums ml-auto">{new Date(createdAt).toLocaleDateString()}</time>}
        </span>
      </button>
      {isExpanded && <ExpandedPart item={item} nameTag={nameTag} />}
    </li>
  )
}

/** The full text, with buttons to edit the tags and to delete the answer. */
function ExpandedPart({ item, nameTag }: Pick<SavedItemProps, 'item' | 'nameTag'>) {
  const [isTagging, setIsTagging] = useState(false)
  const remove = async () => {
    if (!(await askToDelete('确定要删除这条收藏吗？', item.query))) return
    await alertIfNotSaved(savedContent.remove(item.id), DATA_UNCHANGED)
  }
  return (
    <>
      <div className="ai-text mt-3 wrap-anywhere">
        <ContentRenderer content={item.content} format="markdown" lineBreaks />
      </div>
      {isTagging && <TagEditor item={item} nameTag={nameTag} />}
      <div className="mt-2 flex flex-wrap justify-between gap-x-6">
        <Button kind="link" icon={Tags} aria-pressed={isTagging} onClick={() => setIsTagging(!isTagging)}>
          {isTagging ? '完成标签' : '管理标签'}
        </Button>
        <Button kind="link" icon={Trash2} onClick={remove}>
          删除
        </Button>
      </div>
    </>
  )
}

function TagEditor({ item: { id, tags }, nameTag }: Pick<SavedItemProps, 'item' | 'nameTag'>) {
  const [text, setText] = useState('')
  const add = async () => {
    const tag = text.trim()
    if (!tag) return
    const saving = savedContent.updateTags(id, [...new Set([...tags, tag])])
    if (!(await alertIfNotSaved(saving, INPUT_STAYS))) return
    // Text that was typed while saving is the next tag.
    setText((current) => (current === text ? '' : current))
  }
  const remove = (tag: string) => {
    const others = tags.filter((other) => other !== tag)
    void alertIfNotSaved(savedContent.updateTags(id, others), DATA_UNCHANGED)
  }
  return (
    <div className="mt-4">
      <div className="flex flex-wrap gap-2">
        {tags.map((tag) => (
          <button
            key={tag}
            type="button"
            className="choice max-w-full px-3"
            aria-label={`移除标签 ${nameTag(tag)}`}
            onClick={() => remove(tag)}
          >
            <span className="min-w-0 wrap-anywhere">#{nameTag(tag)}</span>
            <X size={14} />
          </button>
        ))}
      </div>
      <Form onSubmit={add}>
        <TextField
          label=""
          aria-label="新标签"
          placeholder="输入新标签..."
          autoComplete="off"
          value={text}
          onChange={setText}
          end={<IconButton icon={Plus} label="添加标签" type="submit" className="at-edge" disabled={!text.trim()} />}
        />
      </Form>
    </div>
  )
}
