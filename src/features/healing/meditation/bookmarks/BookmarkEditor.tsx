import { Trash2 } from 'lucide-react'
import { useState } from 'react'
import { type BookmarkCategory, type BookmarkLink, bookmarkLibrary } from '@/services/healing/bookmarkLibrary'
import { Button, IconButton } from '@/ui/buttons'
import { EditorSheet } from '@/ui/EditorSheet'
import { TextField } from '@/ui/fields'
import { toast } from '@/ui/notices'
import { SectionHead } from '@/ui/PageFrame'
import { createLink, saveBookmarkCategory } from './bookmarkEditing'

type BookmarkEditorProps = { category: BookmarkCategory; onClose: () => void }

export function BookmarkEditor({ category, onClose }: BookmarkEditorProps) {
  const [edited, setEdited] = useState(category)
  const { id, title, description, links } = edited
  const change = (fields: Partial<BookmarkCategory>) => setEdited((current) => ({ ...current, ...fields }))
  const changeLink = (linkId: string, fields: Partial<BookmarkLink>) =>
    change({ links: links.map((link) => (link.id === linkId ? { ...link, ...fields } : link)) })
  const save = async () => {
    const isNew = !bookmarkLibrary.read().categories.some((each) => each.id === id)
    const outcome = await saveBookmarkCategory(edited)
    if (outcome === true) toast(isNew ? '已添加新分组' : '已保存更改')
    return outcome
  }
  return (
    <EditorSheet title={`编辑分类：${title}`} onClose={onClose} save={save} changed={edited !== category}>
      <p className="font-mono text-faint text-micro [overflow-wrap:anywhere]">{id}</p>
      <TextField label="分类标题" value={title} onChange={(text) => change({ title: text })} />
      <TextField label="分类描述" value={description} onChange={(text) => change({ description: text })} />
      <SectionHead title="链接列表">
        <Button kind="link" onClick={() => change({ links: [...links, createLink()] })}>
          新增链接
        </Button>
      </SectionHead>
      {links.map((link) => (
        <fieldset key={link.id} aria-label="链接" className="grid gap-5 border-line border-b pb-6">
          <div className="-mb-5 flex items-center justify-between">
            <p className="text-faint text-label">链接</p>
            <IconButton
              icon={Trash2}
              size={18}
              label={`删除${link.title || '链接'}`}
              className="at-edge"
              onClick={() => change({ links: links.filter((each) => each !== link) })}
            />
          </div>
          <TextField
            label="标题"
            placeholder="标题"
            value={link.title}
            onChange={(text) => changeLink(link.id, { title: text })}
          />
          <TextField
            label="URL"
            placeholder="URL（https://...）"
            inputMode="url"
            className="font-mono"
            value={link.url}
            onChange={(url) => changeLink(link.id, { url })}
          />
          <TextField
            label="描述"
            placeholder="描述（可选）"
            value={link.description}
            onChange={(text) => changeLink(link.id, { description: text })}
          />
        </fieldset>
      ))}
    </EditorSheet>
  )
}
