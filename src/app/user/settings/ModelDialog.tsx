import { useState } from 'react'
import { canPersistSecrets } from '@/platform/secretStore'
import { aiService } from '@/services/ai/aiService'
import type { AIModelConfig } from '@/services/ai/models'
import { Button } from '@/ui/buttons'
import { EditorSheet } from '@/ui/EditorSheet'
import { TextField } from '@/ui/fields'
import { alertDialog, announce } from '@/ui/notices'
import { SecretField } from '@/ui/SecretField'

type TestResult = 'success' | 'error'
const RESULTS = { success: '测试成功', error: '测试失败，请检查配置' }

const ADDED_PREFIX = 'custom-'

export const isAddedModel = ({ id }: AIModelConfig) => id.startsWith(ADDED_PREFIX)

const createModel = (): AIModelConfig => ({
  // Unique, as the user adds one model at a time.
  id: ADDED_PREFIX + Date.now(),
  name: '',
  API_KEY: '',
  ServiceEndPoint: '',
  deploymentName: '',
})

type ModelDialogProps = {
  isOpen: boolean
  onClose: () => void
  /** Resolves to `false` if the model could not be saved; the form then keeps its input. */
  onSave: (model: AIModelConfig) => Promise<boolean>
  /** `undefined` to add a custom model. */
  editedModel?: AIModelConfig
  /** Built-in models: only the endpoint and the key can be edited, and the key can be removed. */
  builtIn?: boolean
}

/**
 * Adds or edits an AI model, which can be saved only after a successful connection test. Edits after the test need no
 * new one, as the list of models has a test button, too. If the dialog is closed without saving, the input is still
 * there when it opens again.
 */
export function ModelDialog({ isOpen, onClose, onSave, editedModel, builtIn }: ModelDialogProps) {
  const [model, setModel] = useState(() => editedModel ?? createModel())
  const [testing, setTesting] = useState(false)
  const [result, setResult] = useState<TestResult>()
  if (!isOpen) return null

  const edit = (change: Partial<AIModelConfig>) => setModel((current) => ({ ...current, ...change }))
  const modelName = model.MODEL_NAME ?? model.deploymentName ?? ''
  const removesKey = Boolean(builtIn && editedModel?.API_KEY && !model.API_KEY.trim())

  const test = async () => {
    if (![model.name, model.ServiceEndPoint, modelName, model.API_KEY].every((text) => text?.trim())) {
      return alertDialog('请填写完整信息后再进行测试')
    }
    setTesting(true)
    const passed = await aiService.testModel(model)
    setTesting(false)
    const outcome = passed ? 'success' : 'error'
    setResult(outcome)
    announce(RESULTS[outcome])
  }
  const save = async () => {
    if (!(await onSave(model))) return false
    if (!editedModel) setModel(createModel())
    setResult(undefined)
    return true
  }

  return (
    <EditorSheet
      title={editedModel ? `编辑 ${editedModel.name}` : '新增自定义模型'}
      onClose={onClose}
      save={save}
      saveLabel="保存配置"
      canSave={result === 'success' || removesKey}
      cannotSaveReason="请先通过连通性测试再保存"
      cancelButton={
        <Button busy={testing} onClick={test}>
          {testing ? '正在测试...' : '测试连通性'}
        </Button>
      }
    >
      <TextField
        label="显示名称"
        required
        readOnly={builtIn}
        placeholder="如: 我的 DeepSeek"
        value={model.name}
        onChange={(name) => edit({ name })}
      />
      <TextField
        label="接口地址 (Endpoint)"
        type="url"
        required
        placeholder="https://api.example.com/v1/chat/completions"
        value={model.ServiceEndPoint ?? ''}
        onChange={(ServiceEndPoint) => edit({ ServiceEndPoint })}
      />
      <TextField
        label="模型名称 (Model Name)"
        required
        readOnly={builtIn}
        autoCapitalize="none"
        placeholder="如: deepseek-chat"
        value={modelName}
        onChange={(name) => edit(model.MODEL_NAME === undefined ? { deploymentName: name } : { MODEL_NAME: name })}
      />
      <SecretField
        label="API Key"
        required={!builtIn}
        placeholder="sk-..."
        note={canPersistSecrets() ? undefined : '当前页面不是安全连接，密钥只保留到应用关闭为止。'}
        value={model.API_KEY}
        onChange={(API_KEY) => edit({ API_KEY })}
      />
      {result && (
        <p className={`text-small ${result === 'success' ? 'text-jade' : 'text-cinnabar'}`}>{RESULTS[result]}</p>
      )}
    </EditorSheet>
  )
}

export const AddCustomModelDialog = (dialog: Pick<ModelDialogProps, 'isOpen' | 'onClose' | 'onSave'>) => (
  <ModelDialog {...dialog} />
)
