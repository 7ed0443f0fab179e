import { expect, test, vi } from 'vitest'

type SecretStore = typeof import('./secretStore')
const address = new URL('./secretStore.ts', import.meta.url).href

/** Each view of the application has its own memory, over the vault that all of them share. */
async function openView() {
  const frame = document.createElement('iframe')
  document.body.append(frame)
  const view = frame.contentWindow as unknown as { eval: (script: string) => Promise<SecretStore> }
  const secrets = await view.eval(`import(${JSON.stringify(address)})`)
  await secrets.openSecrets()
  return secrets
}

test('open views keep each other’s secrets', async () => {
  const [first, second] = [await openView(), await openView()]
  expect(await first.writeSecret('kimi', 'sk-1')).toBe(true)
  expect(await second.writeSecret('gemini', 'sk-2')).toBe(true)
  await vi.waitFor(() => expect(first.readSecret('gemini')).toBe('sk-2'))
  expect(await first.writeSecret('gemini', '')).toBe(true)

  const next = await openView()
  expect([next.readSecret('kimi'), next.readSecret('gemini')]).toEqual(['sk-1', undefined])
})
