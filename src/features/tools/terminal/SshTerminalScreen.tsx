import { Bot, Maximize2, Plus, X } from 'lucide-react'
import { type ReactNode, useEffect, useRef, useState } from 'react'
import { ChatInput } from '@/blocks/chat/ChatInput'
import { bringIntoView, scrollToNearest } from '@/ui/bringIntoView'
import { Button, IconButton } from '@/ui/buttons'
import { offerUndo } from '@/ui/deletion'
import { useOnChange } from '@/ui/hooks/useOnChange'
import { useStored } from '@/ui/hooks/useStored'
import { useUnmount } from '@/ui/hooks/useUnmount'
import { Modal } from '@/ui/Modal'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { Panel } from '@/ui/Panel'
import { TYPED_AS_IS } from '@/ui/SecretField'
import { EmptyState, ErrorLine } from '@/ui/states'
import { ConnectionCard } from './ConnectionCard'
import { ConnectionDialog } from './ConnectionDialog'
import { openGatewaySearch } from './gateway'
import { OpsPanel } from './OpsPanel'
import { openOpsAssistant } from './opsAssistant'
import type { SshConnectionConfig } from './sshClient'
import { TerminalOutput } from './TerminalOutput'
import { openTerminal, type Terminal, type TerminalTab } from './terminal'

/** Created once per screen. Stays open while another screen covers this one. */
function openConsole() {
  const gateway = openGatewaySearch()
  return { gateway, terminal: openTerminal(gateway), assistant: openOpsAssistant() }
}

/** An SSH client with tabs and an AI assistant. */
export function SshTerminalScreen({ onBack }: { onBack: () => void }) {
  const [{ gateway, terminal, assistant }] = useState(openConsole)
  const { tabs, activeId } = useStored(terminal)
  const [editing, setEditing] = useState<SshConnectionConfig>()
  const [isFullscreen, setFullscreen] = useState(false)
  const [isAssistantOpen, setAssistantOpen] = useState(false)
  const outputPanel = useRef<HTMLDivElement>(null)
  const tab = tabs.find(({ id }) => id === activeId)
  const isConnecting = tab?.status === 'connecting'

  useEffect(() => void gateway.ensureGatewayUrl(), [gateway])
  useOnChange(isConnecting, () => {
    // The output shows the progress of the connection and the prompts of the server.
    if (isConnecting) scrollToNearest(outputPanel.current)
  })
  useUnmount(() => {
    terminal.close()
    assistant.close()
  })

  if (!tab)
    return (
      <ConsoleFrame onBack={onBack}>
        <EmptyState emblem="端" heading="没有可用终端" fills />
      </ConsoleFrame>
    )

  const askAboutSelection = () => {
    assistant.setQuestion(tab.selectedText)
    setFullscreen(false)
    setAssistantOpen(true)
  }
  const insertCommand = (command: string) => {
    const typed = tab.input
    terminal.update(tab.id, { input: command })
    setAssistantOpen(false)
    if (typed.trim()) offerUndo('命令行里原来的内容已换成推荐命令', () => terminal.update(tab.id, { input: typed }))
  }
  const showOutput = () => scrollToNearest(outputPanel.current)
  const setSelectedText = (selectedText: string) => terminal.update(tab.id, { selectedText })
  const selectionButton = tab.selectedText && (
    <Button kind="link" onClick={askAboutSelection}>
      选中文本带入 AI
    </Button>
  )
  return (
    <ConsoleFrame
      onBack={onBack}
      foot={
        <div className="relative">
          <button
            type="button"
            aria-label="打开 AI 运维助手"
            className="absolute right-gutter bottom-full z-20 mb-4 grid size-[56px] place-items-center rounded-full bg-paper text-on-paper active:opacity-80"
            onClick={() => setAssistantOpen(true)}
          >
            <Bot size={24} />
          </button>
          <CommandLine tab={tab} terminal={terminal} onSend={showOutput} />
        </div>
      }
    >
      <TabBar tabs={tabs} activeId={activeId} terminal={terminal} />
      <ConnectionCard tab={tab} terminal={terminal} gateway={gateway} onEdit={setEditing} />
      <section className="mt-section pb-12">
        <SectionHead title="终端输出">
          <div className="flex items-center gap-2">
            {selectionButton}
            <IconButton
              icon={Maximize2}
              size={18}
              label="全屏查看"
              className="at-edge"
              onClick={() => setFullscreen(true)}
            />
          </div>
        </SectionHead>
        {/* `scroll-mb-24` keeps the newest lines above the floating button. */}
        <Panel ref={outputPanel} className="scroll-mb-24 p-0">
          <TerminalOutput text={tab.output} className="h-[45dvh] p-3" onSelect={setSelectedText} />
        </Panel>
        {tab.status === 'error' && (
          <Panel kind="line" ref={bringIntoView} className="mt-3 scroll-mb-24">
            <strong>连接已中断</strong>
            <ErrorLine text={tab.lastError} className="mt-1 wrap-anywhere" />
            <Button small className="mt-3" onClick={() => terminal.connectTerminalSession(tab.id)}>
              立即重连
            </Button>
          </Panel>
        )}
      </section>

      {isFullscreen && (
        <Modal
          kind="page"
          title="终端输出全屏"
          onClose={() => setFullscreen(false)}
          footer={
            <div className="-mx-gutter -mb-5">
              <div className="px-gutter">{selectionButton}</div>
              <CommandLine tab={tab} terminal={terminal} />
            </div>
          }
        >
          {/* With `h-full`, the output would enlarge the dialog in a very low window, where that scrolls as a whole. */}
          <TerminalOutput text={tab.output} className="h-0 min-h-full" onSelect={setSelectedText} />
        </Modal>
      )}
      {editing && <ConnectionDialog connection={editing} terminal={terminal} onClose={() => setEditing(undefined)} />}
      {isAssistantOpen && (
        <OpsPanel assistant={assistant} tab={tab} onChoose={insertCommand} onClose={() => setAssistantOpen(false)} />
      )}
    </ConsoleFrame>
  )
}

type ConsoleFrameProps = { onBack: () => void; foot?: ReactNode; children: ReactNode }

const ConsoleFrame = ({ onBack, foot, children }: ConsoleFrameProps) => (
  <div className="flex h-full flex-col">
    <div className="min-h-0 flex-1">
      <PageFrame title="SSH 运维终端" subtitle="Multi-Tab Ops Console" onBack={onBack} fill>
        {children}
      </PageFrame>
    </div>
    {foot}
  </div>
)

type CommandLineProps = { tab: TerminalTab; terminal: Terminal; onSend?: () => void }

const CommandLine = ({ tab: { id, input }, terminal, onSend }: CommandLineProps) => (
  <ChatInput
    {...TYPED_AS_IS}
    placeholder="输入命令并回车"
    value={input}
    onChange={(text) => terminal.update(id, { input: text })}
    onSend={() => {
      terminal.sendTerminalCommand(id, input)
      onSend?.()
    }}
    canSend={input.trim() !== ''}
  />
)

/** The classes of the dot in front of a tab's title. */
const DOTS: Partial<Record<TerminalTab['status'], string>> = {
  connected: 'bg-jade',
  connecting: 'bg-ochre',
  error: 'bg-cinnabar',
}

const STATUS_NAMES: Record<TerminalTab['status'], string> = {
  idle: '未连接',
  connecting: '连接中',
  connected: '已连接',
  error: '出错',
  disconnected: '已断开',
}

type TabBarProps = { tabs: readonly TerminalTab[]; activeId: string; terminal: Terminal }

const TabBar = ({ tabs, activeId, terminal }: TabBarProps) => (
  <div className="-mx-gutter flex overflow-x-auto border-line border-b px-gutter">
    {tabs.map(({ id, title, status }) => (
      <div
        key={id}
        className={`flex shrink-0 items-center border-b-2 ${id === activeId ? 'border-(--accent)' : 'border-transparent text-faint'}`}
      >
        <button
          type="button"
          aria-pressed={id === activeId}
          className="flex min-h-touch items-center gap-2 pr-4"
          onClick={() => terminal.activate(id)}
        >
          <i
            role="img"
            aria-label={STATUS_NAMES[status]}
            className={`size-1.5 rounded-full ${DOTS[status] ?? 'bg-faint'}`}
          />
          <span className="max-w-32 truncate text-small">{title}</span>
        </button>
        {tabs.length > 1 && (
          <IconButton icon={X} size={16} label={`关闭 ${title}`} onClick={() => terminal.closeTerminalTab(id)} />
        )}
      </div>
    ))}
    <Button kind="link" icon={Plus} className="shrink-0" onClick={terminal.openNewTerminalTab}>
      新建
    </Button>
  </div>
)
