import { useSyncExternalStore } from 'react'
import { writeText } from '@/platform/keyValueStore'
import { deleteRecord } from '@/ui/deletion'
import { useAsyncAction } from '@/ui/hooks/useAsyncAction'
import { useStored } from '@/ui/hooks/useStored'
import { toast } from '@/ui/notices'
import { alertIfNotSaved, INPUT_STAYS } from '@/ui/saving'
import { forgetSession } from './memory'
import { replies, requestReply, retrySavingReply } from './replies'
import {
  addUserMessage,
  currentSessionId,
  showSession,
  startSession,
  type TreeHollowSession,
  treeHollowSessions,
} from './sessions'
import { chosenStyle, findStyle, STYLE_KEY, type TreeHollowStyle } from './styles'

/** The state of the chat screen, and its actions. */
export function useTreeHollow() {
  const sessions = useStored(treeHollowSessions)
  const currentId = useStored(currentSessionId)
  const style = findStyle(useStored(chosenStyle))
  const session = sessions.find(({ id }) => id === currentId)
  const reply = useSyncExternalStore(replies.subscribe, () => replies.get(session?.id))
  const { once, isRunning: isSending } = useAsyncAction()
  const isReplying = reply?.stop !== undefined

  /** Resolves to `true` once the message is saved, so that the caller can clear the field. */
  const send = async (typed: string): Promise<boolean> => {
    const text = typed.trim()
    if (!text || isReplying) return false
    return once(async () => {
      // A reply that could not be saved must be saved first, as it belongs before the new message.
      const isReplySaved = !session || (await alertIfNotSaved(retrySavingReply(session.id), INPUT_STAYS))
      if (!isReplySaved) return false
      const id = await alertIfNotSaved(addUserMessage(session?.id, text), INPUT_STAYS)
      if (!id) return false
      replies.end(id)
      void requestReply(id, style)
      return true
    })
  }

  const retry = () =>
    once(async () => {
      if (!session) return
      // After the end of a request, a message is left only if it could not be saved.
      if (!reply?.message) void requestReply(session.id, style)
      else await alertIfNotSaved(retrySavingReply(session.id))
    })

  const startNewSession = () => once(() => alertIfNotSaved(startSession()))

  const remove = (removed: TreeHollowSession) => {
    replies.end(removed.id)
    const isCurrent = removed.id === currentId
    const forget = () => forgetSession(removed.id)
    const showAgain = () => {
      if (isCurrent) showSession(removed.id)
    }
    deleteRecord(treeHollowSessions, removed, removed.title, forget, showAgain)
    if (isCurrent) showSession(treeHollowSessions.read()[0]?.id)
  }

  const chooseStyle = ({ id, name }: TreeHollowStyle) => {
    void writeText(STYLE_KEY, id)
    toast(`已切换到「${name}」风格`)
  }

  return {
    sessions,
    session,
    style,
    reply,
    isReplying,
    isSending,
    send,
    retry,
    startNewSession,
    remove,
    chooseStyle,
    show: showSession,
  }
}
export type TreeHollow = ReturnType<typeof useTreeHollow>
