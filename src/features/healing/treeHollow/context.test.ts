import { expect, test, vi } from 'vitest'
import { buildTreeHollowPrompt } from '@/services/prompts/treeHollow'
import { extractMemory, getContext, treeHollowContextStore } from './memory'
import type { TreeHollowMessage } from './sessions'
import { TREE_HOLLOW_STYLES } from './styles'

const toMessage = (content: string, role: TreeHollowMessage['role'] = 'user') => ({ role, content })

test('the prompt quotes each message on a single line', () => {
  const memory = extractMemory([toMessage('焦虑症又犯了'), toMessage('他说"算了"\n就走了', 'assistant')])
  const prompt = buildTreeHollowPrompt('你是树洞。', '温暖', [toMessage('他说"算了"\n就走了')], memory)
  expect(prompt).toBe(`你是树洞。


# Context Information
context:
  history_rounds: 1
  emotions: [焦虑]
  keywords: [焦虑症又犯, 他说"算了]
  recent_dialogues:
    - role: user
      text: "他说\\"算了\\" 就走了"


请基于以上上下文信息，用温暖的风格回复用户。如果用户提到了之前的相关信息，请在回复中自然地体现出你记得。回复控制在120字以内。`)
})

// The limit is 6,000 characters.
test.each([
  ['messages up to the limit', [3000, 3000], 2],
  ['only the messages after one that does not fit', [10, 5995, 10], 1],
  ['no message if the newest exceeds the limit', [10, 6001], 0],
])('the prompt contains %s', (_name, lengths, rounds) => {
  const history = lengths.map((length) => toMessage('好'.repeat(length)))
  expect(buildTreeHollowPrompt('', '', history, extractMemory([]))).toContain(`history_rounds: ${rounds}\n`)
})

test('takes up to ten keywords from the beginnings of messages, except very short ones', () => {
  const texts = [
    '好的',
    '睡不着',
    '工作压力好大',
    '工作压力好小',
    ...Array.from({ length: 12 }, (_, index) => `第${index}件事`),
  ]
  const { emotions, keywords } = extractMemory(texts.map((text) => toMessage(text)))
  expect(emotions).toEqual(['压力'])
  expect(keywords).toHaveLength(10)
  expect(keywords.slice(0, 3)).toEqual(['睡不着', '工作压力好', '第0件事'])
})

test('if the memory fails, uses the last ten messages, but none about a failed reply', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  vi.spyOn(treeHollowContextStore, 'searchRelatedMessages').mockRejectedValue(new Error('no database'))
  const messages = Array.from({ length: 12 }, (_, index) => ({
    ...toMessage(`第${index}句话`),
    id: index === 11 ? 'msg_11_error' : `msg_${index}`,
    createdAt: '2026-12-23T13:00:00.000Z',
  }))
  const { history } = await getContext({ id: 's', title: '', date: '', preview: '', messages }, '在吗')
  expect(history.map(({ id }) => id)).toEqual(messages.slice(1, 11).map(({ id }) => id))
})

test('the prompt of each style contains the rules for danger and a length limit', () => {
  for (const { prompt } of TREE_HOLLOW_STYLES) {
    expect(prompt).toMatch(/^你是一个.*12356.*收起玩笑.*回复控制在120字以内。$/)
  }
})
