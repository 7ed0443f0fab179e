/** The chats with the operations assistant. They are never saved, and lost when the screen closes. */

import { describeFailure } from '@/services/failures'
import { askListening } from '@/services/prompts/answers'
import { askForOpsAdvice } from '@/services/prompts/opsAnswer'
import { observable } from '@/utils/observable'
import { findSuggestedCommands } from './opsCommands'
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
        const commands = findSuggestedCommands(advice)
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
