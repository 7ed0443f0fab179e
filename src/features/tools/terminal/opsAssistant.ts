/**
 * The chats with the operations assistant, and the commands that its answers suggest. Chats are never saved, and lost
 * when the screen closes.
 */

import { describeFailure } from '@/services/failures'
import { askListening } from '@/services/prompts/answers'
import { askForOpsAdvice } from '@/services/prompts/opsAnswer'
import { observable } from '@/utils/observable'
import type { TerminalTab } from './terminal'

/** The time is enough for the ids of messages and chats: each begins with a tap, and none is saved. */
export type OpsMessage = { id: string; role: 'user' | 'assistant'; content: string; commands?: readonly string[] }
export type OpsConversation = { id: string; messages: readonly OpsMessage[] }

type Assistant = {
  /** The newest first. */
  conversations: readonly OpsConversation[]
  currentId?: string
  question: string
  /** Number of running requests. */
  runningRequests: number
  error?: string
}

export function openOpsAssistant() {
  const state = observable<Assistant>({ conversations: [], question: '', runningRequests: 0 })
  let abortController = new AbortController()
  const change = (changes: Partial<Assistant>) => state.change((current) => ({ ...current, ...changes }))
  const changeMessages = (id: string, apply: (messages: readonly OpsMessage[]) => readonly OpsMessage[]) =>
    state.change((current) => ({
      ...current,
      conversations: current.conversations.map((conversation) =>
        conversation.id === id ? { ...conversation, messages: apply(conversation.messages) } : conversation,
      ),
    }))
  const startConversation = (): string => {
    const id = `session_${Date.now()}`
    const { conversations } = state.read()
    change({ conversations: [{ id, messages: [] }, ...conversations], currentId: id, error: undefined })
    return id
  }

  return {
    read: state.read,
    subscribe: state.subscribe,
    startConversation,
    setQuestion: (question: string) => change({ question }),
    showConversation: (currentId: string) => change({ currentId }),
    close: () => abortController.abort(),
    /** Aborts all running requests. The text received so far stays. */
    stop() {
      abortController.abort()
      abortController = new AbortController()
    },

    async askOpsAssistant({ selectedText, output }: Pick<TerminalTab, 'selectedText' | 'output'>) {
      const question = state.read().question.trim()
      if (!question) return
      change({ question: '', error: undefined })
      const conversationId = state.read().currentId ?? startConversation()
      const now = Date.now()
      const answerId = `msg_${now}_assistant`
      changeMessages(conversationId, (messages) => [
        ...messages,
        { id: `msg_${now}_user`, role: 'user', content: question },
        { id: answerId, role: 'assistant', content: '' },
      ])
      const changeAnswer = (apply: (answer: OpsMessage) => OpsMessage) =>
        changeMessages(conversationId, (messages) =>
          messages.map((message) => (message.id === answerId ? apply(message) : message)),
        )
      const onPiece = (piece: string) => changeAnswer((answer) => ({ ...answer, content: answer.content + piece }))
      const { signal } = abortController
      change({ runningRequests: state.read().runningRequests + 1 })
      try {
        const advice = await askListening({ onPiece, signal }, () =>
          askForOpsAdvice({ question, selectedText, output }),
        )
        const commands = findSafeCommands(advice)
        if (commands.length > 0) changeAnswer((answer) => ({ ...answer, commands }))
      } catch (error) {
        if (!signal.aborted) change({ error: describeFailure(error, 'AI 请求失败') })
      } finally {
        change({ runningRequests: state.read().runningRequests - 1 })
      }
    },
  }
}

export type OpsAssistant = ReturnType<typeof openOpsAssistant>

// --- commands in answers --------------------------------------------------------------------------------------------

const MOST_COMMANDS = 6

/**
 * Lists the lines of an answer that may be commands: those in code blocks, after a `$` prompt, and in lists. The first
 * line of a block may only name its language, but a block of one line has its command there.
 */
export function extractCommands(answer: string): string[] {
  const blocks = [...answer.matchAll(/```([\s\S]*?)```/g)].flatMap(([, block = '']) => block.split('\n'))
  const lines = answer.split('\n').map((line) => line.trim())
  const findAfter = (prefix: string) =>
    lines.filter((line) => line.startsWith(prefix)).map((line) => line.slice(prefix.length))
  // Answers also list links.
  const listItems = findAfter('- ').filter((line) => !line.includes('http'))
  const candidates = [...blocks, ...findAfter('$ '), ...listItems]
    .map((line) => line.trim())
    .filter((line) => line && !line.startsWith('#') && !line.startsWith('//'))
  return [...new Set(candidates)].slice(0, MOST_COMMANDS)
}

/** Control characters, invisible characters, and all spaces except the ordinary one. */
const INVISIBLE_CHARACTER = /[\p{C}\p{Zl}\p{Zp}\p{Default_Ignorable_Code_Point}\u2800]|(?! )\p{Zs}/u

/** A command in backticks, also after a Chinese text: 查看磁盘：`df -h`. Not the argument of an `echo`. */
const QUOTED = /^(?:(?![^`]*echo )(?=[^`]*[\p{Script=Han}：])(?:[^`'"#]|`[^`]*`|"[^"`]*")*?[:：][\s*]*)?`([^`]*)`.*$/u

/** A Chinese or English sentence. Its command is the first text in backticks. */
const SENTENCE = /^(?:\p{Script=Han}|[A-Z][a-z]+ )(?:[^`]*`([^`]*)`)?.*$/u

/**
 * Extracts the command from a line of an answer; `undefined` if it has none, or one with invisible characters. Removes
 * backticks and explanations around it: a shell would run the output of a command in backticks.
 */
export function readCommand(text: string): string | undefined {
  const command = text.replace(QUOTED, '$1').replace(SENTENCE, '$1').trim()
  return command && !INVISIBLE_CHARACTER.test(command) ? command : undefined
}

/** A Chinese or English warning, such as 注意：, 请勿执行 or "do not run"; but not 注意到, which means "noticed". */
const WARNING =
  /^\P{L}*注意(?!到)|(?:注意|警告|warning|caution)\**[:：]|危险|⚠|勿|慎|严禁|切[忌莫]|千万别|(?:绝对?|千万)不[能可]|不得[执运使]|不要|不建议|不可[恢逆]|(?:禁止|避免)[执运使]|(?:do not|don't|never) (?:run|use)/iu
/** Ignores text in backticks: the name of a command or file may contain such a word. */
const mentionsWarning = (line: string) => WARNING.test(line.replace(/`[^`]+`/g, 'x'))

/** Commands that delete, overwrite or stop something. */
const HARMFUL =
  /\b(?:rm|dd)\b|mkfs|wipe|shred|truncate|delete|remove|purge|prune|drop|flush|reset|--force|kill|stop|reboot|shutdown|poweroff|>\s*\/(?!dev\/null)/i

/** A heading, or a line that ends in a colon. */
const ANNOUNCEMENT = /^(?:##|\*\*)|[:：][*\s]*$/
const ITEM = /^\s*[-$] /

/** Surrounds each word with spaces, so that "top" is not found in "stop". */
const asWords = (text: string) => ` ${text} `.replace(/\W+/g, ' ')

/**
 * Returns the commands of an answer that are safe to suggest. Leaves out those in a warning or in the section that it
 * introduces, and harmful ones if the answer contains any warning.
 */
export function findSafeCommands(answer: string): string[] {
  const warnedLines = findWarnedLines(answer)
  const isSafe = (command: string) => {
    if (warnedLines.some((line) => asWords(line).includes(asWords(command)))) return false
    return warnedLines.length === 0 || !HARMFUL.test(command)
  }
  const commands = new Set(extractCommands(answer).flatMap((text) => readCommand(text) ?? []))
  return [...commands].filter(isSafe)
}

/** Returns the lines that contain a warning, and those in a section that a warning introduces. */
function findWarnedLines(answer: string): string[] {
  const warnedLines: string[] = []
  let isBelowWarning = false
  for (const line of answer.split('\n')) {
    const isWarning = mentionsWarning(line)
    const beginsSection = ANNOUNCEMENT.test(line) || (isWarning && !ITEM.test(line))
    if (beginsSection) isBelowWarning = isWarning
    if (isWarning || isBelowWarning) warnedLines.push(line)
  }
  return warnedLines
}
