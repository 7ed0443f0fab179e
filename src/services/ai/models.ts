import { type InferOutput, object, optional, record, safeParse, string } from 'valibot'
import {
  canPersistSecrets,
  getSecretNames,
  isSavedWithSecret,
  readSecret,
  writeSecret,
  writeSecretField,
} from '@/platform/secretStore'
import { parseJson, saveChange, saveFields, saveRecord, storedList, storedValue } from '@/platform/storedValue'
import { SERVICE_URLS } from '../serviceUrls'

/**
 * An AI model. Requests name it by `deploymentName` (chat completions) or `MODEL_NAME` (Gemini). Stored models have the
 * same field names.
 */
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
  /** Without API keys: users enter their own in the settings. */
  MODELS: [
    {
      id: 'kimi-k2.5',
      name: 'Kimi K2.5',
      API_KEY: '',
      ServiceEndPoint: SERVICE_URLS.kimi,
      deploymentName: 'kimi-k2.5',
    },
    {
      id: 'gemini-3-flash',
      name: 'Gemini 3 Flash',
      API_KEY: '',
      ServiceEndPoint: `${SERVICE_URLS.gemini}/v1beta/models/gemini-3-flash-preview:generateContent`,
      MODEL_NAME: 'gemini-3-flash-preview',
    },
  ] satisfies AIModelConfig[],
} as const

const StoredModelSchema = object({
  id: string(),
  name: optional(string(), ''),
  /** Only in records older than the secret store. */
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

// --- keys ---------------------------------------------------------------------------------------------------------

const CUSTOM_PREFIX = 'custom_model:'
const BUILT_IN_PREFIX = 'built_in_model:'

/**
 * An API key is saved with its endpoint and never sent to another, as an imported backup could name any endpoint. If
 * the endpoint itself contains a key (`?key=…`), it is saved in full only here.
 */
const SavedKeySchema = object({ key: string(), endpoint: string() })

function readKey(secretName: string) {
  const result = safeParse(SavedKeySchema, parseJson(readSecret(secretName)))
  return result.success ? result.output : undefined
}

const writeKey = (secretName: string, key: string, endpoint = '') =>
  writeSecretField(secretName, key || containsKey(endpoint) ? JSON.stringify({ key, endpoint }) : '')

const KEYS_IN_ENDPOINT = /([?&])(?:(?:api[-_]?)?key=[^&#"\s\\]*&?)+/gi

/** Removes API keys from the query parameters of all URLs in a text. */
export const withoutEndpointKeys = (text: string) =>
  text.replace(KEYS_IN_ENDPOINT, (keys, separator: string) => (keys.endsWith('&') ? separator : ''))

const containsKey = (endpoint = '') => withoutEndpointKeys(endpoint) !== endpoint

/** Whether a model has an API key, in its own field or inside its endpoint. */
export const hasKey = ({ API_KEY, ServiceEndPoint }: AIModelConfig) => Boolean(API_KEY) || containsKey(ServiceEndPoint)

/** Adds the API key to a stored model, if it was saved with the same endpoint. */
function withKey(model: StoredModel, secretName: string): AIModelConfig {
  const { API_KEY = '', ServiceEndPoint = '' } = model
  const saved = readKey(secretName)
  if (!saved || withoutEndpointKeys(saved.endpoint) !== withoutEndpointKeys(ServiceEndPoint))
    return { ...model, API_KEY }
  return { ...model, API_KEY: saved.key || API_KEY, ServiceEndPoint: saved.endpoint }
}

// --- models -------------------------------------------------------------------------------------------------------

const readStoredBuiltInModels = (): StoredModel[] =>
  AI_CONFIG.MODELS.map((model) => ({
    ...model,
    ServiceEndPoint: builtInEndpoints.read()[model.id] ?? model.ServiceEndPoint,
  }))

export const getBuiltInModels = () =>
  readStoredBuiltInModels().map((model) => withKey(model, BUILT_IN_PREFIX + model.id))
export const getCustomModels = () => customModels.read().map((model) => withKey(model, CUSTOM_PREFIX + model.id))

export const getAvailableModels = (): AIModelConfig[] => [...getBuiltInModels(), ...getCustomModels()]

/** Returns the first model if the id is unknown. */
export function findModel(id: string): AIModelConfig {
  const models = getAvailableModels()
  return models.find((model) => model.id === id) ?? models[0]!
}

/** Whether the selected model has an API key, and so can answer. */
export const isReady = (selectedId: string) => hasKey(findModel(selectedId))

/** Saves the endpoint and API key of a built-in model, or deletes a blank key. The names of the model are fixed. */
export async function saveBuiltInModel({ id, ServiceEndPoint = '', API_KEY }: AIModelConfig): Promise<boolean> {
  const savingKey = writeKey(BUILT_IN_PREFIX + id, API_KEY.trim(), ServiceEndPoint)
  const endpoint = withoutEndpointKeys(ServiceEndPoint)
  return isSavedWithSecret(saveFields(builtInEndpoints, { [id]: endpoint }), savingKey)
}

/** Replaces the custom model with the same id, or adds the model at the end. */
export async function saveCustomModel(model: AIModelConfig): Promise<boolean> {
  const savingKey = writeKey(CUSTOM_PREFIX + model.id, model.API_KEY.trim(), model.ServiceEndPoint)
  return isSavedWithSecret(saveRecord(customModels, withoutKeys(model), 'last'), savingKey)
}

/** Resolves to `false`, and keeps the model and its key, if either could not be deleted. */
export async function deleteCustomModel(id: string): Promise<boolean> {
  const key = readSecret(CUSTOM_PREFIX + id)
  // Without a secret store, keys are only in memory: `writeSecret` has removed it, but resolves to `false`.
  const isKeyDeleted = (await writeSecret(CUSTOM_PREFIX + id, '')) || !canPersistSecrets()
  const deleteModel = () => saveChange(customModels, (models) => models.filter((model) => model.id !== id))
  const isDeleted = isKeyDeleted && (await deleteModel())
  if (!isDeleted && key) void writeSecret(CUSTOM_PREFIX + id, key)
  return isDeleted
}

const withoutKeys = ({ API_KEY: _key, ServiceEndPoint, ...model }: StoredModel): StoredModel => ({
  ...model,
  ServiceEndPoint: ServiceEndPoint && withoutEndpointKeys(ServiceEndPoint),
})

// --- records of earlier versions ----------------------------------------------------------------------------------

/** Runs at every start. Moves the API keys of older records to the secrets. */
export async function moveModelKeysToSecrets() {
  bindEarlierKeys()
  for (const model of customModels.read()) {
    if (!model.API_KEY && !containsKey(model.ServiceEndPoint)) continue
    const { API_KEY, ServiceEndPoint } = withKey(model, CUSTOM_PREFIX + model.id)
    const isKeySaved = await writeKey(CUSTOM_PREFIX + model.id, API_KEY, ServiceEndPoint)
    if (!isKeySaved) continue
    // If another tab has changed the list meanwhile, the record stays as it is until the next start.
    await customModels.change((models) => models.map((known) => (known === model ? withoutKeys(model) : known)))
  }
  for (const { id, API_KEY, ServiceEndPoint } of getBuiltInModels()) {
    const stored = builtInEndpoints.read()[id]
    if (!containsKey(stored)) continue
    const isKeySaved = await writeKey(BUILT_IN_PREFIX + id, API_KEY, ServiceEndPoint)
    if (!isKeySaved) continue
    await builtInEndpoints.change((endpoints) => ({ ...endpoints, [id]: withoutEndpointKeys(stored!) }))
  }
}

/** Binds keys that were saved without an endpoint to the current one, or to an empty one if the model is missing. */
function bindEarlierKeys() {
  const endpoints = new Map<string, string | undefined>()
  for (const { id, ServiceEndPoint } of readStoredBuiltInModels()) endpoints.set(BUILT_IN_PREFIX + id, ServiceEndPoint)
  // Reversed, as `findModel` uses the first model with an id.
  for (const { id, ServiceEndPoint } of customModels.read().toReversed())
    endpoints.set(CUSTOM_PREFIX + id, ServiceEndPoint)
  for (const name of getSecretNames()) {
    const isKey = name.startsWith(CUSTOM_PREFIX) || name.startsWith(BUILT_IN_PREFIX)
    if (isKey && !readKey(name)) void writeKey(name, readSecret(name)!, endpoints.get(name))
  }
}
