import { FileText, Paperclip, X } from 'lucide-react'
import { string } from 'valibot'
import { ChatInput } from '@/blocks/chat/ChatInput'
import { HelpInDanger } from '@/blocks/chat/HelpInDanger'
import { pickFile } from '@/platform/files'
import { storedValue } from '@/platform/storedValue'
import { describeFailure } from '@/services/failures'
import { Button, IconButton } from '@/ui/buttons'
import { createDraft, useDraft } from '@/ui/hooks/useDraft'
import { useStored } from '@/ui/hooks/useStored'
import { toast } from '@/ui/notices'
import { INPUT_STAYS } from '@/ui/saving'
import { AgentIcon } from '../AgentIcon'
import { ATTACHED_KINDS, type ChatAttachment, readAttachment } from './attachment'
import type { Conversation } from './useConversation'

const SYMBOLS =
  '😊 👋 👍 🙏 ❤️ 🤔 🎉 🌟 💪 🌸 😂 😭 😍 😎 😡 😱 😴 🤮 🤯 🥳 👻 👽 🤖 💩 🐱 🐶 🦄 🔥 🌈 ✨ 🍵 ☕ 🍎 🍌 🍕 🍔 🍦 🍩 🍪 🍫'.split(
    ' ',
  )
const MAX_OFFERED_AGENTS = 4

/** The draft survives a restart; an attached file only lasts until the app closes. */
const unsent = storedValue('solvane_agent_chat_unsent_v1', string(), () => '')
const unsentFile = createDraft<{ file?: ChatAttachment }>({})

type ComposerProps = { conversation: Conversation }

/** The input field of the chat, with the attached file and a row of agents. */
export function Composer({ conversation }: ComposerProps) {
  const { isReplying, needsPermission, reply, send } = conversation
  const text = useStored(unsent)
  const {
    draft: { file },
    edit,
  } = useDraft(unsentFile)
  const canSend = !isReplying && !needsPermission && (text.trim() !== '' || file !== undefined)

  const submit = async () => {
    if (!(await send(text, file, INPUT_STAYS))) return
    // Text that was typed while sending belongs to the next message.
    if (unsent.read() === text) void unsent.write('')
    if (unsentFile.value.file === file) edit({ file: undefined })
  }
  const attach = async () => {
    const chosen = await pickFile(ATTACHED_KINDS)
    if (!chosen) return
    try {
      edit({ file: await readAttachment(chosen) })
    } catch (error) {
      toast(`文件读取失败：${describeFailure(error, '文件读取出错')}`, { tone: 'warning' })
    }
  }
  return (
    <ChatInput
      value={text}
      onChange={(typed) => void unsent.write(typed)}
      onSend={submit}
      canSend={canSend}
      onStop={reply?.stop}
      placeholder={file ? '描述文件内容或提出问题...' : '输入你的健康问题...'}
      symbols={SYMBOLS}
      before={<IconButton icon={Paperclip} label="上传 CSV/SVG 文件" onClick={attach} />}
      note="Privacy Protected • Local Storage Enabled"
    >
      <HelpInDanger text={text} className="mx-[12px] my-2" />
      <QuickBar conversation={conversation} />
      {file && (
        <div className="px-3 pt-1 pb-1.5">
          <span className="file">
            <FileText size={18} className="flex-none" />
            <span className="truncate">{file.name}</span>
            <small>{file.type.toUpperCase()} FILE</small>
            <IconButton icon={X} size={16} label="移除文件" onClick={() => edit({ file: undefined })} />
          </span>
        </div>
      )}
    </ChatInput>
  )
}

function QuickBar({ conversation: { agents, recommendations, startNewSession, handOff } }: ComposerProps) {
  const offered = recommendations.length > 0 ? recommendations.map(({ agent }) => agent) : agents
  return (
    <div className="quick-bar overflow-x-auto">
      <Button kind="link" onClick={startNewSession}>
        智能对话
      </Button>
      {offered.slice(0, MAX_OFFERED_AGENTS).map(({ id, icon, name }) => (
        <Button key={id} kind="link" onClick={() => handOff(id)}>
          {/* Without `agentId`, so that built-in agents are shown by their emoji, too. */}
          <AgentIcon icon={icon} size={18} />
          {name}
        </Button>
      ))}
    </div>
  )
}
