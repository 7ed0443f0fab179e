import { readFileAsText } from '@/platform/files'
import { parseCSV } from '@/services/knowledge/knowledgeRows'
import { getFollowUpQuery } from '@/services/search/followUpPrompt'

/** A file that is attached to a message, and saved as part of its text. */
export type ChatAttachment = { name: string; content: string; type: 'csv' | 'svg' | 'text' }

export const ATTACHED_KINDS = '.csv,.svg'
const MAX_KB = 100
const ATTACHMENT = /(?:^|\n\n)\[Attached File: ([^\n]+)\]\n```(csv|svg|text)\n([\s\S]*)\n```$/

/** Users can also choose files of other kinds, as `ATTACHED_KINDS` only preselects. They count as text. */
const getType = (name: string) => (/\.(csv|svg)$/.exec(name.toLowerCase())?.[1] ?? 'text') as ChatAttachment['type']

/** Rejects with an error message for the user. */
export async function readAttachment(file: File): Promise<ChatAttachment> {
  if (file.size > MAX_KB * 1024) throw new Error(`文件超过 ${MAX_KB} KB`)
  const { text: content } = await readFileAsText(file)
  const type = getType(file.name)
  if (type === 'csv' && parseCSV(content).length === 0) throw new Error('CSV 文件为空或格式不正确')
  return { name: file.name, content, type }
}

export const joinAttachment = (text: string, file: ChatAttachment | undefined) =>
  file ? `${text}\n\n[Attached File: ${file.name}]\n\`\`\`${file.type}\n${file.content}\n\`\`\`` : text

export function splitAttachment(content: string): { text: string; file?: ChatAttachment } {
  const match = ATTACHMENT.exec(content)
  if (!match) return { text: content }
  const [, name = '', type, fileContent = ''] = match
  return {
    text: content.slice(0, match.index),
    file: { name, type: type as ChatAttachment['type'], content: fileContent },
  }
}

/** The question of a message, or the name of its file if it has no text. For searches, titles and the memory. */
export function getTopic(content: string): string {
  const { text, file } = splitAttachment(content)
  return getFollowUpQuery(text) || text.trim() || file?.name || ''
}
