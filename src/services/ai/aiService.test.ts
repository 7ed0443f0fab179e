import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { forgetEverything, readText, writeText } from '@/platform/keyValueStore'
import { writeSecret } from '@/platform/secretStore'
import { aiService } from './aiService'
import { moveModelKeysToSecrets, saveBuiltInModel } from './models'

const answers: Response[] = []
const request = vi.fn(async (_address: string, _init: RequestInit) => answers.shift() ?? Response.error())
const sentBody = () => JSON.parse(String(request.mock.lastCall?.[1].body))

const streamOf = (...pieces: (string | Uint8Array)[]) => {
  const encoder = new TextEncoder()
  const bytes = pieces.map((piece) => (typeof piece === 'string' ? encoder.encode(piece) : piece))
  return new Response(
    new ReadableStream({
      start(controller) {
        for (const chunk of bytes) controller.enqueue(chunk)
        controller.close()
      },
    }),
  )
}
const delta = (content: string) => `data: ${JSON.stringify({ choices: [{ delta: { content } }] })}\n`

beforeEach(() => {
  forgetEverything()
  answers.length = 0
  vi.stubGlobal('fetch', request)
  vi.spyOn(console, 'error').mockImplementation(() => {})
  void writeSecret('built_in_model:kimi-k2.5', 'kimi-key')
  void writeSecret('built_in_model:gemini-3-flash', 'gemini-key')
})
afterEach(() => vi.restoreAllMocks())

test('a chat model gets the history and the prompt, with its key as bearer', async () => {
  answers.push(Response.json({ choices: [{ message: { content: '平安' } }] }))
  expect(await aiService.generateContent('今日如何', [{ role: 'assistant', content: '你好' }])).toBe('平安')
  expect(request.mock.lastCall?.[1].headers).toMatchObject({ Authorization: 'Bearer kimi-key' })
  expect(sentBody()).toEqual({
    model: 'kimi-k2.5',
    messages: [
      { role: 'assistant', content: '你好' },
      { role: 'user', content: '今日如何' },
    ],
    stream: false,
  })
})

test('a streamed answer survives lines and characters that are split between two reads', async () => {
  const whole = new TextEncoder().encode(`${delta('')}${delta('冬至')}data: oops\n${delta('安康')}data: [DONE]\n`)
  answers.push(streamOf(whole.slice(0, 95), whole.slice(95, 96), whole.slice(96)))
  const pieces: string[] = []
  expect(await aiService.generateContentStream('节气', (piece) => pieces.push(piece))).toBe('冬至安康')
  expect(pieces).toEqual(['冬至', '安康'])
})

test('what is left at the end of a stream without a last line feed counts', async () => {
  answers.push(streamOf(delta('一'), delta('阳').trimEnd()))
  expect(await aiService.generateContentStream('节气', () => {})).toBe('一阳')
})

test('Gemini is asked at the host of its endpoint, with the key in the header', async () => {
  void writeText('selectedAIModelId', 'gemini-3-flash')
  const [, gemini] = aiService.getAvailableModels()
  await saveBuiltInModel({ ...gemini!, ServiceEndPoint: 'https://relay.example/v1beta/models/x:generateContent' })
  answers.push(Response.json({ candidates: [{ content: { parts: [{ text: '甲' }, { text: '子' }] } }] }))
  expect(await aiService.generateContent('干支')).toBe('甲子')
  expect(request.mock.lastCall?.[0]).toBe('https://relay.example/v1beta/models/gemini-3-flash-preview:generateContent')
  expect(request.mock.lastCall?.[1].headers).toMatchObject({ 'x-goog-api-key': 'gemini-key' })
})

test('a failure tells its status, and a built-in model without a key fails before any request', async () => {
  answers.push(new Response('', { status: 429 }))
  await expect(aiService.generateContent('问')).rejects.toThrow('AI Request failed with status 429')
  void writeSecret('built_in_model:kimi-k2.5', '')
  request.mockClear()
  await expect(aiService.generateContent('问')).rejects.toThrow('Kimi K2.5')
  expect(request).not.toHaveBeenCalled()
})

test('a removed model gives way to the default one, and an unknown selection to the first', async () => {
  await aiService.saveCustomModel({ id: 'custom-1', name: '我的', API_KEY: 'k', ServiceEndPoint: 'https://a.example' })
  aiService.setCurrentModel('custom-1')
  expect(aiService.getCurrentModel()).toMatchObject({ name: '我的', API_KEY: 'k' })
  expect(readText('customAIModels')).not.toContain('API_KEY')
  await aiService.removeCustomModel('custom-1')
  expect(readText('selectedAIModelId')).toBe('kimi-k2.5')
  void writeText('selectedAIModelId', 'custom-9')
  expect(aiService.getCurrentModel().id).toBe('kimi-k2.5')
})

test('a key in plain text is used, and stays where it is until the secret store keeps it for good', async () => {
  const plain = [{ id: 'custom-2', name: '旧', API_KEY: 'plain', ServiceEndPoint: 'https://b.example' }]
  void writeText('customAIModels', JSON.stringify(plain))
  expect(aiService.getCustomModels()[0]?.API_KEY).toBe('plain')
  await moveModelKeysToSecrets()
  expect(readText('customAIModels')).toContain('plain')
})

test('a logged command holds no key and runs nothing but itself when pasted', () => {
  const log = vi.spyOn(console, 'log').mockImplementation(() => {})
  const address = 'https://c.example/$(reboot)`x`"!\\'
  aiService.logCurlCommand({ id: 'custom-3', name: '', API_KEY: 'secret', ServiceEndPoint: address }, "it's; reboot")
  const command = String(log.mock.calls[1]?.[0])
  expect(command).toContain('"https://c.example/%24(reboot)%60x%60%22%21%5C"')
  expect(command).toContain("it'\\''s; reboot")
  expect(log.mock.calls.flat().join()).not.toContain('secret')
})

test('the local embedding counts words of Latin letters', () => {
  expect(aiService.fallbackEmbedding('abc')[98]).toBe(1)
  expect(aiService.fallbackEmbedding('Hello, HELLO!')[82]).toBe(2)
  expect(aiService.fallbackEmbedding('a 冬至').every((count) => count === 0)).toBe(true)
})
