import { expect, test, vi } from 'vitest'
import { aiService } from '@/services/ai/aiService'
import { openOpsAssistant } from './opsAssistant'

test('keeps the text of a stopped answer, and reports no error', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  vi.spyOn(aiService, 'generateContentStream').mockImplementation(
    (_prompt, onPiece, _history, signal) =>
      new Promise((_, reject) => {
        onPiece('磁盘')
        signal!.addEventListener('abort', () => reject(signal!.reason))
      }),
  )
  const assistant = openOpsAssistant()
  assistant.setQuestion('满了吗')
  const asking = assistant.askOpsAssistant({ selectedText: '', output: '' })
  assistant.stop()
  await asking
  const { runningRequests, error, conversations } = assistant.read()
  expect([runningRequests, error, conversations[0]?.messages[1]?.content]).toEqual([0, undefined, '磁盘'])
})
