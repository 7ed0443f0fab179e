/*
 * Checks how models and their API keys are stored apart and joined again on reading. Saving splits
 * a model: the record gets the endpoint without keys, and the secret gets the key with the full
 * endpoint. `findModel` joins them only if both endpoints match once their keys are removed. The
 * tests therefore change one side alone, by overwriting records or writing raw secrets, and then
 * read the model back.
 */
import { beforeEach, expect, test } from 'vitest'
import { readText, resetStoreForTests, writeText } from '@/platform/keyValueStore'
import { getSecretNames, readSecret, writeSecret } from '@/platform/secretStore'
import {
  findModel,
  isReady,
  moveModelKeysToSecrets,
  saveBuiltInModel,
  saveCustomModel,
  withoutEndpointKeys,
} from './models'

const ENDPOINTS_KEY = 'solvane_built_in_endpoints_v1'
const OWN_ENDPOINT = 'https://own.example/v1'
const FOREIGN_ENDPOINT = 'https://strange.example/v1'

// Secrets are cleared by name, as they are kept apart from the key-value store; a leftover key
// could make a later model ready.
beforeEach(() => {
  resetStoreForTests()
  for (const name of getSecretNames()) void writeSecret(name, '')
})

/** Simulates an import: it replaces the stored models, but not the secrets of this device. */
const importModels = (...models: object[]) => writeText('customAIModels', JSON.stringify(models))
/**
 * An unknown id would give the values of the first model, as `findModel` falls back to it.
 */
const getEndpointAndKey = (id: string) => [findModel(id).ServiceEndPoint, findModel(id).API_KEY]

// Adjacent keys go in one match. In the second case it ends with `&`, so its `?` stays to
// introduce `version=2`; in the third it stops before `#`, so its `&` goes too. `monkey` and
// `keys` stay, as the name must directly follow `?` or `&` and end at `=`.
test.each([
  ['https://a.example/v1?key=sk-1', 'https://a.example/v1'],
  ['https://a.example/v1?key=sk-1&api_key=sk-2&version=2', 'https://a.example/v1?version=2'],
  ['https://a.example/v1?version=2&API_KEY=sk-1#top', 'https://a.example/v1?version=2#top'],
  ['https://a.example/v1?monkey=1&keys=2', 'https://a.example/v1?monkey=1&keys=2'],
])('removes the API keys from %s: %s', (endpoint, shown) => {
  expect(withoutEndpointKeys(endpoint)).toBe(shown)
})

test('uses an API key only with the endpoint with which it was saved', async () => {
  const kimi = findModel('kimi-k2.5')
  await saveBuiltInModel({ ...kimi, API_KEY: 'sk-1', ServiceEndPoint: OWN_ENDPOINT })
  await saveCustomModel({ id: 'custom-1', name: '我的', API_KEY: 'sk-2', ServiceEndPoint: OWN_ENDPOINT })
  await writeText(ENDPOINTS_KEY, JSON.stringify({ [kimi.id]: FOREIGN_ENDPOINT }))
  await importModels({ id: 'custom-1', ServiceEndPoint: FOREIGN_ENDPOINT })
  // Runs at the restart after an import, and must not bind the keys to the imported endpoints.
  await moveModelKeysToSecrets()
  expect([getEndpointAndKey(kimi.id), getEndpointAndKey('custom-1')]).toEqual([
    [FOREIGN_ENDPOINT, ''],
    [FOREIGN_ENDPOINT, ''],
  ])
  expect([isReady(kimi.id), isReady('custom-1')]).toEqual([false, false])

  // With the old endpoints back, the keys work again: a mismatch hides a key but doesn't delete
  // it.
  await writeText(ENDPOINTS_KEY, JSON.stringify({ [kimi.id]: OWN_ENDPOINT }))
  await importModels({ id: 'custom-1', ServiceEndPoint: OWN_ENDPOINT })
  expect([getEndpointAndKey(kimi.id), getEndpointAndKey('custom-1')]).toEqual([
    [OWN_ENDPOINT, 'sk-1'],
    [OWN_ENDPOINT, 'sk-2'],
  ])
})

test('a model with a blank API key is not ready', async () => {
  await saveBuiltInModel({ ...findModel('kimi-k2.5'), API_KEY: ' ' })
  await saveCustomModel({ id: 'custom-1', name: '我的', API_KEY: ' ', ServiceEndPoint: OWN_ENDPOINT })
  expect([isReady('kimi-k2.5'), isReady('custom-1')]).toEqual([false, false])
})

// These secrets are bare keys, not JSON with a key and an endpoint, which is how `bindEarlierKeys`
// recognizes them.
test('binds a key that was saved without its endpoint to the one in use at the next start', async () => {
  void writeSecret('custom_model:custom-1', 'sk-1')
  // Its model is missing at the next start, so that no endpoint may use the key.
  void writeSecret('custom_model:custom-2', 'sk-2')
  await importModels({ id: 'custom-1', ServiceEndPoint: OWN_ENDPOINT })
  // Not awaited, as the first screen doesn't wait for it either.
  void moveModelKeysToSecrets()
  // Passes only because the binding runs before the first `await` of the move.
  expect(getEndpointAndKey('custom-1')).toEqual([OWN_ENDPOINT, 'sk-1'])

  await importModels(
    { id: 'custom-1', ServiceEndPoint: FOREIGN_ENDPOINT },
    { id: 'custom-2', ServiceEndPoint: FOREIGN_ENDPOINT },
  )
  // The second run leaves both secrets alone, as they now have an endpoint: the own one for
  // `custom-1`, an empty one for `custom-2`.
  await moveModelKeysToSecrets()
  expect([getEndpointAndKey('custom-1'), getEndpointAndKey('custom-2')]).toEqual([
    [FOREIGN_ENDPOINT, ''],
    [FOREIGN_ENDPOINT, ''],
  ])
})

test('uses an API key in an old record, and leaves it there until the secret store has saved it', async () => {
  await saveCustomModel({ id: 'custom-1', name: '我的', API_KEY: 'sk-1', ServiceEndPoint: OWN_ENDPOINT })
  await importModels({ id: 'custom-1', API_KEY: 'sk-old', ServiceEndPoint: FOREIGN_ENDPOINT })
  // In Node, the secrets are only in memory, so none is ever saved.
  await moveModelKeysToSecrets()
  // The saved `sk-1` belongs to another endpoint, so the key in the record counts.
  expect(getEndpointAndKey('custom-1')).toEqual([FOREIGN_ENDPOINT, 'sk-old'])
  expect(readText('customAIModels')).toContain('sk-old')
})

test('stores API keys only as secrets, even one inside an endpoint', async () => {
  const endpoint = `${OWN_ENDPOINT}?api_key=sk-1&version=2`
  await saveCustomModel({ id: 'custom-1', name: '我的', API_KEY: 'sk-2', ServiceEndPoint: endpoint })
  await saveBuiltInModel({ ...findModel('kimi-k2.5'), API_KEY: 'sk-2', ServiceEndPoint: endpoint })
  // The full endpoint comes back from the secret, as the record holds only `?version=2`.
  expect([getEndpointAndKey('custom-1'), getEndpointAndKey('kimi-k2.5')]).toEqual([
    [endpoint, 'sk-2'],
    [endpoint, 'sk-2'],
  ])
  expect(readText('customAIModels')! + readText(ENDPOINTS_KEY)).not.toContain('sk-')
})

test('deletes a cleared API key', async () => {
  const kimi = findModel('kimi-k2.5')
  await saveBuiltInModel({ ...kimi, API_KEY: 'sk-1' })
  expect(isReady(kimi.id)).toBe(true)
  await saveBuiltInModel({ ...kimi, API_KEY: ' ' })
  expect(isReady(kimi.id)).toBe(false)
  // The secret itself is gone, not just its key; it would stay if the endpoint contained a key.
  expect(readSecret('built_in_model:kimi-k2.5')).toBeUndefined()
})

test('uses the first model if the selected id is unknown', () => {
  expect(findModel('custom-9').id).toBe('kimi-k2.5')
})
