import { Check, Pencil, Plus, Trash2 } from 'lucide-react'
import { useState } from 'react'
import { aiService } from '@/services/ai/aiService'
import { AI_CONFIG, type AIModelConfig, isBuiltInModel, saveBuiltInModel } from '@/services/ai/models'
import { Button, IconButton } from '@/ui/buttons'
import { confirmDialog } from '@/ui/notices'
import { SectionHead } from '@/ui/PageFrame'
import { Row, Rows } from '@/ui/rows'
import { AddCustomModelDialog } from './AddCustomModelDialog'
import { useTest } from './useTest'

type ModelListProps = { selectedId: string; onSelect: (id: string) => void }

/** The models that can answer, built-in ones first. */
export function ModelList({ selectedId, onSelect }: ModelListProps) {
  const [models, setModels] = useState(aiService.getAvailableModels)
  const [adding, setAdding] = useState(false)
  const [editedId, setEditedId] = useState<string>()
  const reload = () => setModels(aiService.getAvailableModels())
  const builtIn = models.slice(0, AI_CONFIG.MODELS.length)

  const remove = async ({ id }: AIModelConfig) => {
    const confirmed = await confirmDialog({
      title: '确定要删除该自定义模型吗？',
      cancel: '保留',
      confirm: '删除',
      danger: true,
    })
    if (!confirmed) return
    await aiService.removeCustomModel(id)
    reload()
    if (id === selectedId) onSelect(AI_CONFIG.DEFAULT_MODEL_ID)
  }
  const save = (keep: (model: AIModelConfig) => Promise<boolean>) => async (model: AIModelConfig) => {
    const kept = await keep(model)
    reload()
    return kept
  }

  return (
    <section className="mt-section">
      <SectionHead title="可用模型列表">
        <IconButton
          icon={Plus}
          label="新增自定义模型"
          title="新增自定义模型"
          className="at-edge"
          onClick={() => setAdding(true)}
        />
      </SectionHead>
      <Rows>
        {models.map((model, index) => (
          <ModelRow
            key={`${model.id} ${index}`}
            model={model}
            selected={model.id === selectedId}
            onSelect={() => onSelect(model.id)}
            onEdit={index < builtIn.length ? () => setEditedId(model.id) : undefined}
            onDelete={model.id.startsWith('custom-') ? () => remove(model) : undefined}
          />
        ))}
      </Rows>
      <AddCustomModelDialog isOpen={adding} onClose={() => setAdding(false)} onSave={save(aiService.saveCustomModel)} />
      {builtIn.map((model) => (
        <AddCustomModelDialog
          key={model.id}
          isOpen={model.id === editedId}
          builtIn={model}
          onClose={() => setEditedId(undefined)}
          onSave={save(saveBuiltInModel)}
        />
      ))}
    </section>
  )
}

const TEST_LABELS = { idle: '测试', testing: '测试', success: '成功', error: '失败' }

type ModelRowProps = {
  model: AIModelConfig
  selected: boolean
  onSelect: () => void
  onEdit?: () => void
  onDelete?: () => void
}

function ModelRow({ model, selected, onSelect, onEdit, onDelete }: ModelRowProps) {
  const [test, runTest] = useTest(() => aiService.testModel(model))
  const lacksKey = isBuiltInModel(model.id) && !model.API_KEY
  return (
    <Row className="gap-0">
      <button type="button" aria-pressed={selected} className="min-h-touch min-w-0 flex-1 text-left" onClick={onSelect}>
        <span className="flex items-center gap-2">
          <span className="truncate">{model.name}</span>
          {selected && <Check size={18} className="text-(--accent)" />}
        </span>
        <span className="block truncate text-label text-faint">
          {model.MODEL_NAME ?? model.deploymentName}
          {lacksKey && ' · 未填写 API Key'}
        </span>
      </button>
      <Button kind="link" className="px-2" busy={test === 'testing'} onClick={runTest}>
        {TEST_LABELS[test]}
      </Button>
      {onEdit && (
        <IconButton icon={Pencil} label={`编辑 ${model.name}`} size={18} className="at-edge" onClick={onEdit} />
      )}
      {onDelete && (
        <IconButton icon={Trash2} label="删除模型" title="删除模型" size={18} className="at-edge" onClick={onDelete} />
      )}
    </Row>
  )
}
