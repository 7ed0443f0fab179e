import { Music, Trash2 } from 'lucide-react'
import { Button, IconButton } from '@/ui/buttons'
import { deleteRecord } from '@/ui/deletion'
import { Modal } from '@/ui/Modal'
import { Row, Rows, RowText } from '@/ui/rows'
import { EmptyState } from '@/ui/states'
import { getCurrentItem, type PlayerAction, type PlayerState } from './playerState'
import { deleteImportedFile, meditationPlaylist, type PlaylistItem } from './playlist'

type PlaylistViewProps = {
  items: readonly PlaylistItem[]
  state: PlayerState
  dispatch: (action: PlayerAction) => void
  onImport: () => void
  onClose: () => void
}

export function PlaylistView({ items, state, dispatch, onImport, onClose }: PlaylistViewProps) {
  const current = getCurrentItem(state, items)
  return (
    <Modal kind="page" title={`播放列表 (${items.length} 首)`} onClose={onClose}>
      <Button className="mb-4" onClick={onImport}>
        导入
      </Button>
      {items.length === 0 && <EmptyState emblem="乐" heading="播放列表为空" text="导入本地音乐开始聆听" />}
      <Rows as="ul">
        {items.map((item, index) => (
          <li key={item.id} className="flex items-center">
            <Row
              as="button"
              className="flex-1"
              aria-current={item === current || undefined}
              onClick={() => dispatch({ type: 'choose', index })}
            >
              {item === current && state.isPlaying ? <SoundBars /> : <Music size={18} className="text-soft" />}
              <RowText note={item.isLocalFile ? '本地文件' : '内置音乐'} written={item.isLocalFile}>
                <span className={item === current ? 'text-(--accent)' : ''}>{item.name}</span>
              </RowText>
            </Row>
            {item.isLocalFile && (
              <IconButton
                icon={Trash2}
                size={18}
                label={`删除${item.name}`}
                className="at-edge"
                onClick={() => deleteRecord(meditationPlaylist, item, item.name, () => deleteImportedFile(item))}
              />
            )}
          </li>
        ))}
      </Rows>
    </Modal>
  )
}

const SoundBars = () => (
  <span aria-hidden className="sound-bars">
    <i />
    <i />
    <i />
  </span>
)
