import type { ChatMessage, ChatSession } from '@/services/agents/chatRecords'

/** An agent asks before it uses the profile. Its question is a message of its own, which shows what will be read. */

const MARKER = '<<<USER_DATA_REQUEST>>>'
const MOST_FIELDS = 12

/** Facts that the rows don't show are named below them, without their values: a card stays in the talk. */
export const writePermissionCard = (
  fields: readonly { label: string; value: string }[],
  exactFacts: readonly string[],
) =>
  [
    MARKER,
    '我将基于你的全局配置为你提供更准确的建议：',
    ...fields.slice(0, MOST_FIELDS).map(({ label, value }) => `- ${label}：${value}`),
    ...(exactFacts.length > 0 ? ['', `还会一并提供：${exactFacts.join('、')}`] : []),
    '',
    '以上信息是否正确？',
  ].join('\n')

export const isPermissionCard = ({ role, agentId, content }: ChatMessage) =>
  role === 'assistant' && !agentId && content.startsWith(MARKER)

export const readPermissionCard = ({ content }: ChatMessage) => content.slice(MARKER.length).trim()

/** A card waits while nothing has come after it, neither a message nor an answer. */
export function waitsForPermission({ messages, userConfigConfirmation }: ChatSession): boolean {
  const last = messages.at(-1)
  return last !== undefined && isPermissionCard(last) && last.createdAt > (userConfigConfirmation?.confirmedAt ?? '')
}

const PERSONAL_WORDS = /我的|根据我|按我|个性化|偏好|历史|配置|设置|星座|生肖|mbti|体质|年龄|昵称|模型/

/** Whether a text is about the person, so that an answer would need the profile. */
export const mentionsPersonalContext = (text: string) => PERSONAL_WORDS.test(text.toLowerCase())
