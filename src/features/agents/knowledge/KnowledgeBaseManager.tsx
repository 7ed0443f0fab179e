import { FileUp, Plus, Trash2 } from 'lucide-react'
import { useState } from 'react'
import { describeFailure } from '@/services/failures'
import { type KnowledgeCollection, knowledgeBase } from '@/services/knowledge/knowledgeBase'
import { openOverlay } from '@/services/windowEvents'
import { Button, IconButton } from '@/ui/buttons'
import { askToDelete } from '@/ui/deletion'
import { EditorSheet } from '@/ui/EditorSheet'
import { TextField } from '@/ui/fields'
import { createDraft, useDraft } from '@/ui/hooks/useDraft'
import { toast } from '@/ui/notices'
import { SectionHead } from '@/ui/PageFrame'
import { Row, Rows, RowText } from '@/ui/rows'
import { EmptyState, FailedState } from '@/ui/states'
import { useCollections } from './useCollections'

/** Lists the user's knowledge bases: imported tables that AI answers can quote. */
export function KnowledgeBaseManager() {
  const { collections, failed, load } = useCollections()
  const [creating, setCreating] = useState(false)
  return (
    <section className="mt-8">
      <SectionHead title="本地知识库">
        <Button kind="link" icon={Plus} onClick={() => setCreating(true)}>
          新建
        </Button>
      </SectionHead>
      {failed && !collections && (
        <FailedState heading="知识库没有打开">
          <Button small onClick={load}>
            重试
          </Button>
        </FailedState>
      )}
      {collections?.length === 0 && <EmptyState emblem="库" heading="暂无知识库" text="点击“新建”开始添加私有知识。" />}
      <Rows as="ul">
        {collections?.map((collection) => (
          <CollectionRow key={collection.id} collection={collection} />
        ))}
      </Rows>
      <p className="mt-6 text-label text-faint">* 知识库数据仅存储在本地设备，用于增强 AI 搜索的个性化回答能力。</p>
      {creating && <NewCollectionSheet onClose={() => setCreating(false)} />}
    </section>
  )
}

function CollectionRow({ collection }: { collection: KnowledgeCollection }) {
  const { id, name, description, entryCount, created } = collection
  const remove = async () => {
    if (!(await askToDelete('确定要删除这个知识库及其所有数据吗？', name))) return
    try {
      await knowledgeBase.deleteCollection(id)
    } catch (error) {
      console.error('Failed to delete KB collection', error)
      toast(describeFailure(error, '没有删除成功，请稍后再试。'), { tone: 'warning' })
    }
  }
  return (
    <Row as="li">
      <RowText
        note={
          <>
            {description.trim() && <span className="block truncate text-soft">{description}</span>}
            {entryCount} 条目 · {new Date(created).toLocaleDateString()}
          </>
        }
      >
        <span className="line-clamp-2 wrap-anywhere">{name}</span>
      </RowText>
      <div className="flex">
        <IconButton
          icon={FileUp}
          label={`导入数据 ${name}`}
          title="导入数据"
          onClick={() => openOverlay('knowledge_import', { collectionId: id })}
        />
        <IconButton icon={Trash2} size={18} label={`删除 ${name}`} title="删除" className="at-edge" onClick={remove} />
      </div>
    </Row>
  )
}

const unfinished = createDraft({ name: '', description: '' }, 'knowledge_base')

function NewCollectionSheet({ onClose }: { onClose: () => void }) {
  const { draft, edit, clear } = useDraft(unfinished)
  const { name, description } = draft
  const save = async () => {
    await knowledgeBase.createCollection(name, 'csv', description)
    clear()
    return true
  }
  return (
    <EditorSheet
      title="新建知识库"
      onClose={onClose}
      save={save}
      saveLabel="创建"
      canSave={name.trim() !== ''}
      cannotSaveReason="请先填写名称"
    >
      <TextField
        label="名称"
        autoFocus
        placeholder="例如：水晶疗愈指南"
        value={name}
        onChange={(text) => edit({ name: text })}
      />
      <TextField
        label="描述 (可选)"
        placeholder="简要描述这个知识库的内容..."
        value={description}
        onChange={(text) => edit({ description: text })}
      />
    </EditorSheet>
  )
}
