import { Plus, Trash2, X } from 'lucide-react'
import { Button, IconButton } from '@/ui/buttons'
import { ModalLayer } from '@/ui/Modal'
import { LongRows, Row, RowText } from '@/ui/rows'
import type { TreeHollow } from './useTreeHollow'

type SessionDrawerProps = { treeHollow: TreeHollow; onClose: () => void }

/** All chats, the most recently started first. */
export function SessionDrawer({ treeHollow, onClose }: SessionDrawerProps) {
  const { sessions, session: current, startNewSession, show, remove } = treeHollow
  return (
    <ModalLayer label="历史对话" onDismiss={onClose}>
      <div className="drawer">
        <h2 className="page-title">历史对话</h2>
        <Button
          icon={Plus}
          className="mt-4 mb-3 w-full"
          onClick={() => {
            void startNewSession()
            onClose()
          }}
        >
          开始新对话
        </Button>
        {sessions.length === 0 && <p className="py-4 text-small text-soft">还没有对话记录</p>}
        <LongRows
          items={sessions}
          draw={(session) => (
            <Row as="li" key={session.id}>
              <button
                type="button"
                aria-current={session.id === current?.id || undefined}
                className="min-w-0 flex-1 text-left aria-[current]:text-(--accent)"
                onClick={() => {
                  show(session.id)
                  onClose()
                }}
              >
                <RowText written note={`${session.date} · ${session.preview}`}>
                  {session.title}
                </RowText>
              </button>
              <IconButton icon={Trash2} size={18} label={`删除对话 ${session.title}`} onClick={() => remove(session)} />
            </Row>
          )}
        />
      </div>
      <IconButton icon={X} label="关闭历史对话" className="drawer-close" onClick={onClose} />
    </ModalLayer>
  )
}
