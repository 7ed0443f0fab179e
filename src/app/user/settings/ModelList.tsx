import { Check, Pencil, Plus, Trash2 } from 'lucide-react'
import { useState } from 'react'
import { aiService } from '@/services/ai/aiService'
import { AI_CONFIG, type AIModelConfig, hasKey, saveBuiltInModel } from '@/services/ai/models'
import { Button, IconButton } from '@/ui/buttons'
import { askToDelete } from '@/ui/deletion'
import { SectionHead } from '@/ui/PageFrame'
import { Row, Rows } from '@/ui/rows'
import { alertIfNotSaved, DATA_UNCHANGED } from '@/ui/saving'
import { AddCustomModelDialog, isAddedModel, ModelDialog } from './ModelDialog'
import { useConnectionTest } from './useConnectionTest'

type ModelListProps = { selectedId: string; onSelect: (id: string) => void }

/** The available AI models, built-in ones first. */
export function ModelList({ selectedId, onSelect }: ModelListProps) {
  const [models, setModels] = useState(aiService.getAvailableModels)
  const [adding, setAdding] = useState(false)
  const [editedKey, setEditedKey] = useState<string>()
  const reload = () => setModels(aiService.getAvailableModels())
  const rows = models.map((model, index) => ({
    model,
    // With the index, as an imported model can have the same id as another one.
    key: `${model.id} ${index}`,
    // `getAvailableModels` returns these first.
    builtIn: index < AI_CONFIG.MODELS.length,
  }))

  const remove = async ({ id }: AIModelConfig) => {
    if (!(await askToDelete('确定要删除该自定义模型吗？'))) return
    const removed = await alertIfNotSaved(aiService.removeCustomModel(id), DATA_UNCHANGED)
    reload()
    if (removed && id === selectedId) onSelect(AI_CONFIG.DEFAULT_MODEL_ID)
  }
  const saveAndReload = (save: (model: AIModelConfig) => Promise<boolean>) => async (model: AIModelConfig) => {
    const isSaved = await save(model)
    reload()
    return isSaved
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
        {rows.map(({ model, key }) => (
          <ModelRow
            key={key}
            model={model}
            selected={model.id === selectedId}
            onSelect={() => onSelect(model.id)}
            onEdit={() => setEditedKey(key)}
            onDelete={isAddedModel(model) ? () => remove(model) : undefined}
          />
        ))}
      </Rows>
      <AddCustomModelDialog
        isOpen={adding}
        onClose={() => setAdding(false)}
        onSave={saveAndReload(aiService.saveCustomModel)}
      />
      {/* One dialog for each model, as a closed dialog keeps its unsaved input. */}
      {rows.map(({ model, key, builtIn }) => (
        <ModelDialog
          key={key}
          isOpen={key === editedKey}
          editedModel={model}
          builtIn={builtIn}
          onClose={() => setEditedKey(undefined)}
          onSave={saveAndReload(builtIn ? saveBuiltInModel : aiService.saveCustomModel)}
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
  onEdit: () => void
  onDelete?: () => void
}

function ModelRow({ model, selected, onSelect, onEdit, onDelete }: ModelRowProps) {
  const [test, runTest] = useConnectionTest(() => aiService.testModel(model))
  return (
    <Row className="gap-0">
      <button
        type="button"
        aria-pressed={selected}
        className="min-h-touch min-w-0 flex-[1_1_8em] text-left"
        onClick={onSelect}
      >
        <span className="flex items-center gap-2">
          <span className="wrap-anywhere">{model.name}</span>
          {selected && <Check size={18} className="text-(--accent)" />}
        </span>
        <span className="block wrap-anywhere text-label text-faint">
          {model.MODEL_NAME ?? model.deploymentName}
          {!hasKey(model) && ' · 未填写 API Key'}
        </span>
      </button>
      <Button
        kind="link"
        className="px-2"
        busy={test === 'testing'}
        aria-label={`${TEST_LABELS[test]} ${model.name}`}
        onClick={runTest}
      >
        {TEST_LABELS[test]}
      </Button>
      <IconButton icon={Pencil} label={`编辑 ${model.name}`} size={18} className="at-edge" onClick={onEdit} />
      {onDelete && (
        <IconButton
          icon={Trash2}
          label={`删除模型 ${model.name}`}
          title="删除模型"
          size={18}
          className="at-edge"
          onClick={onDelete}
        />
      )}
    </Row>
  )
}
