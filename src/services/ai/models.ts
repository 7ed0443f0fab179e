import { type InferOutput, object, optional, record, string } from 'valibot'
import { readSecret, writeSecret } from '@/platform/secretStore'
import { storedList, storedValue } from '@/platform/storedValue'
import { ADDRESSES } from '../addresses'

/** One model that answers prompts. `deploymentName` names it on a chat-completions path, `MODEL_NAME` for Gemini. */
export type AIModelConfig = {
  id: string
  name: string
  API_KEY: string
  ServiceEndPoint?: string
  deploymentName?: string
  MODEL_NAME?: string
}

export const AI_CONFIG = {
  DEFAULT_ENABLE_AI: true,
  DEFAULT_MODEL_ID: 'kimi-k2.5',
  /** Their keys are the person's own, entered in the settings. */
  MODELS: [
    {
      id: 'kimi-k2.5',
      name: 'Kimi K2.5',
      API_KEY: '',
      ServiceEndPoint: ADDRESSES.kimi,
      deploymentName: 'kimi-k2.5',
    },
    {
      id: 'gemini-3-flash',
      name: 'Gemini 3 Flash',
      API_KEY: '',
      ServiceEndPoint: `${ADDRESSES.gemini}/v1beta/models/gemini-3-flash-preview:generateContent`,
      MODEL_NAME: 'gemini-3-flash-preview',
    },
  ] satisfies AIModelConfig[],
} as const

const StoredModelSchema = object({
  id: string(),
  name: optional(string(), ''),
  /** Only in records from before the secret store. */
  API_KEY: optional(string()),
  ServiceEndPoint: optional(string()),
  deploymentName: optional(string()),
  MODEL_NAME: optional(string()),
})
type StoredModel = InferOutput<typeof StoredModelSchema>

const customModels = storedList('customAIModels', StoredModelSchema)
const builtInEndpoints = storedValue<Record<string, string>>(
  'solvane_built_in_endpoints_v1',
  record(string(), string()),
  () => ({}),
)

const customSecret = (id: string) => `custom_model:${id}`
const builtInSecret = (id: string) => `built_in_model:${id}`

export const getBuiltInModels = (): AIModelConfig[] =>
  AI_CONFIG.MODELS.map((model) => ({
    ...model,
    API_KEY: readSecret(builtInSecret(model.id)) ?? '',
    ServiceEndPoint: builtInEndpoints.read()[model.id] ?? model.ServiceEndPoint,
  }))

export const isBuiltInModel = (id: string) => AI_CONFIG.MODELS.some((model) => model.id === id)

/** Whether a model can be asked at all: a built-in one answers only with the person's own key. */
export const isReady = (id: string) => !isBuiltInModel(id) || Boolean(readSecret(builtInSecret(id)))

/** Keeps the endpoint and key of a built-in model; its name and model name are fixed. */
export async function saveBuiltInModel({ id, ServiceEndPoint = '', API_KEY }: AIModelConfig): Promise<boolean> {
  const keptKey = writeSecret(builtInSecret(id), API_KEY)
  const keptEndpoint = builtInEndpoints.change((endpoints) => ({ ...endpoints, [id]: ServiceEndPoint }))
  return (await keptEndpoint) && (await keptKey)
}

export const readCustomModels = (): AIModelConfig[] =>
  customModels.read().map((model) => ({ ...model, API_KEY: readSecret(customSecret(model.id)) ?? model.API_KEY ?? '' }))

/** Replaces the custom model of the same id, or adds the model at the end. */
export async function writeCustomModel({ API_KEY, ...model }: AIModelConfig): Promise<boolean> {
  const keptKey = writeSecret(customSecret(model.id), API_KEY)
  const keptModel = customModels.change((models) =>
    models.some(({ id }) => id === model.id)
      ? models.map((known) => (known.id === model.id ? model : known))
      : [...models, model],
  )
  return (await keptModel) && (await keptKey)
}

export function deleteCustomModel(id: string) {
  void writeSecret(customSecret(id), '')
  return customModels.change((models) => models.filter((model) => model.id !== id))
}

/** Keys that an earlier version or a backup left in plain text move to the secret store, once it keeps them for good. */
export async function moveModelKeysToSecrets() {
  for (const { id, API_KEY } of customModels.read()) {
    if (!API_KEY || !(await writeSecret(customSecret(id), readSecret(customSecret(id)) ?? API_KEY))) continue
    await customModels.change((models) => models.map((model) => (model.id === id ? withoutKey(model) : model)))
  }
}

const withoutKey = ({ API_KEY: _moved, ...model }: StoredModel): StoredModel => model
