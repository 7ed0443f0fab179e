import { Brush, NotebookPen } from 'lucide-react'
import { ChatInput } from '@/blocks/chat/ChatInput'
import { HelpInDanger } from '@/blocks/chat/HelpInDanger'
import { Button } from '@/ui/buttons'
import { useStored } from '@/ui/hooks/useStored'
import { findLastUserMessage } from './sessions'
import { unsentWords } from './unsentWords'
import type { TreeHollow } from './useTreeHollow'

const TREE_HOLLOW_EMOJIS =
  '😊 😂 🥰 😭 😅 😴 😔 😤 🥺 ❤️ ✨ 🔥 💪 🙏 👍 🌸 🌙 ⭐ 💭 🌊 🍃 ☀️ 🌧️ ❄️ 🌈 🍵 🌿 🦋 🌺 🌻'.split(' ')

type ComposerProps = { treeHollow: TreeHollow; onOpenMoodDiary: () => void; onOpenDoodle: () => void }

/** The message field. Shows emergency numbers as soon as the draft or the last message mentions danger. */
export function Composer({ treeHollow, onOpenMoodDiary, onOpenDoodle }: ComposerProps) {
  const { session, style, reply, isReplying, isSending, send } = treeHollow
  const text = useStored(unsentWords)
  const newest = session && findLastUserMessage(session)
  const submit = async () => {
    const isSaved = await send(text)
    // Text typed meanwhile stays: it belongs to the next message.
    if (isSaved && unsentWords.read() === text) void unsentWords.write('')
  }
  return (
    <ChatInput
      value={text}
      onChange={(typed) => void unsentWords.write(typed)}
      onSend={submit}
      canSend={!isReplying && !isSending && text.trim() !== ''}
      onStop={reply?.stop}
      placeholder="倾诉你的心事..."
      symbols={TREE_HOLLOW_EMOJIS}
      note={`晚风会替你保守秘密 · 本地存储 · ${style.name}风格`}
    >
      {/* The `div` is needed: with an open keyboard, `.compose > p` in chat.css would hide the emergency numbers. */}
      <div className="mx-[12px]">
        <HelpInDanger always text={[text, newest?.content].join('。')} className="my-2" />
      </div>
      <div className="quick-bar overflow-x-auto">
        <Button kind="link" icon={NotebookPen} onClick={onOpenMoodDiary}>
          记录心情
        </Button>
        <Button kind="link" icon={Brush} onClick={onOpenDoodle}>
          心情涂鸦
        </Button>
      </div>
    </ChatInput>
  )
}
