import { Copy, Plus, X } from 'lucide-react'
import { ChatInput } from '@/blocks/chat/ChatInput'
import { MessageList, OwnMessage, ReplyMessage } from '@/blocks/chat/MessageList'
import { copyText } from '@/platform/clipboard'
import { IconButton } from '@/ui/buttons'
import { useStored } from '@/ui/hooks/useStored'
import { ModalLayer } from '@/ui/Modal'
import { Row, Rows, RowText } from '@/ui/rows'
import { EmptyState, ErrorLine, WaitingLine } from '@/ui/states'
import { firstCharacters } from '@/utils/characters'
import type { OpsAssistant, OpsMessage } from './opsAssistant'
import type { TerminalTab } from './terminal'

const RECENT_CHATS_SHOWN = 3
const LONGEST_TITLE = 40

type OpsPanelProps = {
  assistant: OpsAssistant
  tab: TerminalTab
  /** Puts a command into the command line, without sending it. */
  onChoose: (command: string) => void
  onClose: () => void
}

export function OpsPanel({ assistant, tab, onChoose, onClose }: OpsPanelProps) {
  const { conversations, currentId, question, runningRequests, error } = useStored(assistant)
  const messages = conversations.find(({ id }) => id === currentId)?.messages ?? []
  return (
    <ModalLayer label="AI 运维助手" onDismiss={onClose}>
      <div className="sheet modal-rise relative mt-auto flex h-[85dvh] w-full flex-col pb-0">
        {/* Invisible, above the handle that CSS draws at the top of a sheet. */}
        <button
          type="button"
          aria-label="收起"
          className="absolute inset-x-0 top-0 mx-auto h-6 w-24"
          onClick={onClose}
        />
        <header className="flex items-center">
          <div className="flex-1">
            <h2 className="page-title">AI 运维助手</h2>
            <p className="page-sub">Intelligent Assistant</p>
          </div>
          <IconButton icon={Plus} label="新建会话" onClick={assistant.startConversation} />
          <IconButton icon={X} label="关闭" className="at-edge" onClick={onClose} />
        </header>
        {/* biome-ignore lint/a11y/noNoninteractiveTabindex: the keyboard scrolls only elements that can be focused. */}
        <div className="min-h-0 flex-1 overflow-y-auto pb-5" tabIndex={0}>
          {messages.length === 0 ? (
            <Welcome assistant={assistant} />
          ) : (
            <MessageList
              key={currentId}
              messages={messages}
              draw={(message) => <Message key={message.id} message={message} onChoose={onChoose} />}
            />
          )}
          {runningRequests > 0 && <WaitingLine text="AI 正在思考..." className="mt-5" />}
          <ErrorLine text={error} className="mt-5" />
        </div>
        <div className="-mx-gutter">
          <ChatInput
            placeholder="询问运维问题..."
            value={question}
            onChange={assistant.setQuestion}
            onSend={() => void assistant.askOpsAssistant(tab)}
            canSend={question.trim() !== ''}
            onStop={runningRequests > 0 ? assistant.stop : undefined}
            before={
              <IconButton
                icon={Copy}
                label="复制选中文本"
                disabled={!tab.selectedText}
                onClick={() => void copyText(tab.selectedText)}
              />
            }
          />
        </div>
      </div>
    </ModalLayer>
  )
}

function Welcome({ assistant }: { assistant: OpsAssistant }) {
  const recent = useStored(assistant).conversations.slice(0, RECENT_CHATS_SHOWN)
  return (
    <>
      <EmptyState
        emblem="维"
        heading="准备好为您服务"
        text="您可以询问任何运维问题，或者选定终端文本后让我进行分析。"
      />
      {recent.length > 0 && (
        <>
          <h3 className="text-faint text-label">最近会话</h3>
          <Rows>
            {recent.map(({ id, messages }) => (
              <Row as="button" key={id} onClick={() => assistant.showConversation(id)}>
                <RowText>{firstCharacters(messages[0]?.content ?? '空会话', LONGEST_TITLE)}...</RowText>
              </Row>
            ))}
          </Rows>
        </>
      )}
    </>
  )
}

function Message({ message, onChoose }: { message: OpsMessage; onChoose: OpsPanelProps['onChoose'] }) {
  const { role, content, commands = [] } = message
  const text = <p className="whitespace-pre-wrap wrap-anywhere">{content}</p>
  if (role === 'user') return <OwnMessage>{text}</OwnMessage>
  // The answer hasn't begun.
  if (!content) return
  return (
    <ReplyMessage by="AI 运维助手">
      {text}
      {commands.length > 0 && (
        <>
          <h3 className="mt-4 text-faint text-label">推荐命令</h3>
          <Rows>
            {commands.map((command) => (
              <Row as="button" key={command} className="min-h-touch" onClick={() => onChoose(command)}>
                <code className="whitespace-pre-wrap font-mono text-small wrap-anywhere">{command}</code>
              </Row>
            ))}
          </Rows>
        </>
      )}
    </ReplyMessage>
  )
}
