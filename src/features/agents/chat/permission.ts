/**
 * Agents ask before using the profile, in a message (the card) that lists the data. Only the BaZi agent gets the chart
 * without asking, see `getAccess` in `replies.ts`.
 */

import type { ChatMessage, ChatSession } from '@/services/agents/chatRecords'

const MARKER = '<<<USER_DATA_REQUEST>>>'
/** Enough for all fields about the user. Settings of the app follow only if some are missing. */
const MAX_FIELDS = 12

/** Lists `exactFacts`, such as the date of birth, without their values, because the card stays in the chat. */
export const writePermissionCard = (
  fields: readonly { label: string; value: string }[],
  exactFacts: readonly string[],
) =>
  [
    MARKER,
    '我将基于你的全局配置为你提供更准确的建议：',
    ...fields.slice(0, MAX_FIELDS).map(({ label, value }) => `- ${label}：${value}`),
    ...(exactFacts.length > 0 ? ['', `还会一并提供：${exactFacts.join('、')}`] : []),
    '',
    '以上信息是否正确？',
  ].join('\n')

/** The replies of agents have an `agentId`, so that none of them becomes a card, whatever it contains. */
export const isPermissionCard = ({ role, agentId, content }: ChatMessage) =>
  role === 'assistant' && !agentId && content.startsWith(MARKER)

export const readPermissionCard = ({ content }: ChatMessage) => content.slice(MARKER.length).trim()

/** Whether the last message is a card that the user has not answered yet. */
export function waitsForPermission({ messages, userConfigConfirmation }: ChatSession): boolean {
  const last = messages.at(-1)
  return last !== undefined && isPermissionCard(last) && last.createdAt > (userConfigConfirmation?.confirmedAt ?? '')
}

const PERSONAL_WORDS = /我的|根据我|按我|个性化|偏好|历史|配置|设置|星座|生肖|mbti|体质|年龄|昵称|模型/

/** Whether a text may be about the user, so that the reply needs the profile. */
export const mentionsPersonalContext = (text: string) => PERSONAL_WORDS.test(text.toLowerCase())
