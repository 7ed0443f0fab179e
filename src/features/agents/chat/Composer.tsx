import { ArrowUp, FileText, Paperclip, Smile, Square, X } from 'lucide-react'
import { type KeyboardEvent, useEffect, useEffectEvent, useRef, useState } from 'react'
import { string } from 'valibot'
import { pickFile } from '@/platform/files'
import { storedValue } from '@/platform/storedValue'
import { describeFailure } from '@/services/failures'
import { Button, IconButton } from '@/ui/buttons'
import { isComposing } from '@/ui/composing'
import { useBack } from '@/ui/hooks/backStack'
import { keptDraft, useDraft } from '@/ui/hooks/keptDraft'
import { useStored } from '@/ui/hooks/useStored'
import { toast } from '@/ui/notices'
import { AgentIcon } from '../AgentIcon'
import { ATTACHED_KINDS, type ChatAttachment, readAttachment } from './attachment'
import type { Conversation } from './useConversation'

const SYMBOLS =
  '😊 👋 👍 🙏 ❤️ 🤔 🎉 🌟 💪 🌸 😂 😭 😍 😎 😡 😱 😴 🤮 🤯 🥳 👻 👽 🤖 💩 🐱 🐶 🦄 🔥 🌈 ✨ 🍵 ☕ 🍎 🍌 🍕 🍔 🍦 🍩 🍪 🍫'.split(
    ' ',
  )
const OFFERED_AGENTS = 4

/** What was typed and not sent waits for the next opening, also through a restart. */
const unsent = storedValue('solvane_agent_chat_unsent_v1', string(), () => '')
const unsentFile = keptDraft<{ file?: ChatAttachment }>({})

type ComposerProps = { conversation: Conversation }

/** Where the person writes. */
export function Composer({ conversation }: ComposerProps) {
  const { isReplying, isWaiting, reply, send } = conversation
  const text = useStored(unsent)
  const {
    draft: { file },
    edit,
  } = useDraft(unsentFile)
  const [choosesSymbol, setChoosesSymbol] = useState(false)
  const field = useRef<HTMLTextAreaElement>(null)
  const canSend = !isReplying && !isWaiting && (text.trim() !== '' || file !== undefined)

  const submit = async () => {
    if (!canSend || !(await send(text, file))) return
    // What was typed meanwhile belongs to the next message.
    if (unsent.read() === text) void unsent.write('')
    if (unsentFile.kept.file === file) edit({ file: undefined })
  }
  const onKeyDown = (event: KeyboardEvent) => {
    if (event.key !== 'Enter' || event.shiftKey || isComposing(event)) return
    event.preventDefault()
    void submit()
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
  const addSymbol = (symbol: string) => {
    void unsent.write(text + symbol)
    setChoosesSymbol(false)
    field.current?.focus()
  }
  return (
    <footer className="compose">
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
      <div className="flex items-end">
        <IconButton icon={Paperclip} label="上传 CSV/SVG 文件" onClick={attach} />
        <textarea
          ref={field}
          rows={1}
          aria-label="输入"
          placeholder={file ? '描述文件内容或提出问题...' : '输入你的健康问题...'}
          value={text}
          onChange={(event) => void unsent.write(event.target.value)}
          onKeyDown={onKeyDown}
        />
        <IconButton
          icon={Smile}
          label="表情"
          aria-expanded={choosesSymbol}
          onClick={() => setChoosesSymbol(!choosesSymbol)}
        />
        {isReplying ? (
          <Button small icon={Square} className="ml-1" onClick={reply?.stop}>
            停止
          </Button>
        ) : (
          <button type="button" className="send" aria-label="发送" disabled={!canSend} onClick={submit}>
            <ArrowUp />
          </button>
        )}
      </div>
      {choosesSymbol && <SymbolPanel onChoose={addSymbol} onClose={() => setChoosesSymbol(false)} />}
      <p className="mt-0.5 text-center text-faint text-micro">Privacy Protected • Local Storage Enabled</p>
    </footer>
  )
}

function QuickBar({ conversation: { agents, recommendations, startAnew, handOff } }: ComposerProps) {
  const offered = recommendations.length > 0 ? recommendations.map(({ agent }) => agent) : agents
  return (
    <div className="quick-bar overflow-x-auto">
      <Button kind="link" onClick={startAnew}>
        智能对话
      </Button>
      {offered.slice(0, OFFERED_AGENTS).map(({ id, icon, name }) => (
        <Button key={id} kind="link" onClick={() => handOff(id)}>
          <AgentIcon icon={icon} size={18} />
          {name}
        </Button>
      ))}
    </div>
  )
}

type SymbolPanelProps = { onChoose: (symbol: string) => void; onClose: () => void }

function SymbolPanel({ onChoose, onClose }: SymbolPanelProps) {
  const panel = useRef<HTMLDivElement>(null)
  useBack(true, onClose)
  const close = useEffectEvent(onClose)
  useEffect(() => {
    // The button that opened it closes it by itself.
    const onPress = ({ target }: PointerEvent) => {
      const isInside =
        target instanceof Element && (panel.current?.contains(target) || target.closest('[aria-expanded]'))
      if (!isInside) close()
    }
    addEventListener('pointerdown', onPress)
    return () => removeEventListener('pointerdown', onPress)
  }, [])
  return (
    <div ref={panel} className="symbols">
      {SYMBOLS.map((symbol) => (
        <button key={symbol} type="button" aria-label={symbol} onClick={() => onChoose(symbol)}>
          {symbol}
        </button>
      ))}
    </div>
  )
}
