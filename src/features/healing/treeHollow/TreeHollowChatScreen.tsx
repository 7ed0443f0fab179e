import { History, Plus } from 'lucide-react'
import { useState } from 'react'
import { IconButton } from '@/ui/buttons'
import { PageFrame } from '@/ui/PageFrame'
import { getColour } from '@/ui/tint'
import { ChatMessages } from './ChatMessages'
import { Composer } from './Composer'
import { DoodlePanel } from './DoodlePanel'
import { SessionDrawer } from './SessionDrawer'
import { StyleChooser } from './StyleChooser'
import { useTreeHollow } from './useTreeHollow'
import { Welcome } from './Welcome'

type TreeHollowChatScreenProps = { onBack: () => void; onOpenMoodDiary: () => void }

type Panel = 'sessions' | 'styles' | 'doodle'

/** An AI chat in which users can confide their worries. */
export function TreeHollowChatScreen({ onBack, onOpenMoodDiary }: TreeHollowChatScreenProps) {
  const treeHollow = useTreeHollow()
  const { session, style, reply, startNewSession } = treeHollow
  const [panel, setPanel] = useState<Panel>()
  const close = () => setPanel(undefined)
  return (
    <div className="chat flex h-full flex-col">
      <div className="min-h-0 flex-1">
        <PageFrame
          title="心灵树洞"
          subtitle={`${style.name}风格`}
          onBack={onBack}
          fill
          actions={
            <>
              <IconButton icon={History} label="历史对话" onClick={() => setPanel('sessions')} />
              <IconButton
                icon={style.icon}
                label="切换对话风格"
                style={{ color: getColour(style.tint) }}
                onClick={() => setPanel('styles')}
              />
              <IconButton icon={Plus} label="开始新对话" onClick={startNewSession} />
            </>
          }
        >
          {session && (session.messages.length > 0 || reply) ? (
            <ChatMessages key={session.id} session={session} treeHollow={treeHollow} />
          ) : (
            <Welcome style={style} />
          )}
        </PageFrame>
      </div>
      <Composer treeHollow={treeHollow} onOpenMoodDiary={onOpenMoodDiary} onOpenDoodle={() => setPanel('doodle')} />

      {panel === 'sessions' && <SessionDrawer treeHollow={treeHollow} onClose={close} />}
      {panel === 'styles' && <StyleChooser treeHollow={treeHollow} onClose={close} />}
      {panel === 'doodle' && <DoodlePanel onClose={close} />}
    </div>
  )
}
