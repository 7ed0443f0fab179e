import {
  Bookmark,
  FolderInput,
  ListMusic,
  type LucideIcon,
  Moon,
  Pause,
  Play,
  Repeat,
  Repeat1,
  Shuffle,
  SkipBack,
  SkipForward,
  Volume2,
} from 'lucide-react'
import { useEffect, useRef, useState } from 'react'
import { saveRecord } from '@/platform/storedValue'
import { Button, IconButton } from '@/ui/buttons'
import { Slider } from '@/ui/fields'
import { useStored } from '@/ui/hooks/useStored'
import { useUnmount } from '@/ui/hooks/useUnmount'
import { focusSilently } from '@/ui/lostFocus'
import { announce, toast } from '@/ui/notices'
import { PageFrame } from '@/ui/PageFrame'
import { PageMenu } from '@/ui/PageMenu'
import { alertIfNotSaved } from '@/ui/saving'
import { WaitingLine } from '@/ui/states'
import { BookmarkLibraryView } from './bookmarks/BookmarkLibraryView'
import { createMusicPlayer, type MusicPlayer } from './musicPlayer'
import { PlaylistView } from './PlaylistView'
import { formatTime, getCurrentItem, getTheme, type PlayerState } from './playerState'
import { deleteImportedFile, importMusic, meditationPlaylist, type PlaylistItem } from './playlist'
import { Scenery } from './Scenery'
import { MEDITATION_TRACKS, type ThemeId } from './tracks'

type MeditationSpaceScreenProps = { initialThemeId?: ThemeId; onBack: () => void }

/** A music player with an animated background, a playlist, and bookmarks for listening on other sites. */
export function MeditationSpaceScreen({ initialThemeId, onBack }: MeditationSpaceScreenProps) {
  const [player] = useState(() => createMusicPlayer(initialThemeId))
  const state = useStored(player.state)
  const items = useStored(meditationPlaylist)
  const [view, setView] = useState<'playlist' | 'bookmarks'>()
  useEffect(() => player.open(), [player])
  useUnmount(player.close)

  const addMusic = async () => {
    try {
      const item = await importMusic()
      if (!item) return
      const isSaved = await alertIfNotSaved(saveRecord(meditationPlaylist, item, 'last'))
      if (!isSaved) return deleteImportedFile(item)
      player.dispatch({ type: 'choose', index: meditationPlaylist.read().length - 1 })
      toast('已导入文件，开始播放')
    } catch (error) {
      console.error('File pick error:', error)
      toast((error as Error).message || '导入文件失败', { tone: 'warning' })
    }
  }
  const theme = getTheme(state)
  const close = () => setView(undefined)
  return (
    <div className="relative isolate h-full [&_.page-head]:bg-transparent">
      <Scenery theme={theme} isPlaying={state.isPlaying} />
      <PageFrame
        title="冥想空间"
        onBack={onBack}
        fill
        actions={
          <PageMenu
            entries={[
              { icon: ListMusic, label: '播放列表', run: () => setView('playlist') },
              { icon: Bookmark, label: '在线书签', run: () => setView('bookmarks') },
              { icon: FolderInput, label: '导入本地音乐', run: addMusic },
            ]}
          />
        }
      >
        <div className="flex min-h-full flex-col justify-between gap-8 pt-5">
          <div className="grid grid-cols-3 gap-2 large-text:grid-cols-1">
            {MEDITATION_TRACKS.map(({ id, name }) => (
              <button
                key={id}
                type="button"
                className="choice px-0 text-paper"
                aria-pressed={id === theme.id}
                onClick={() => player.dispatch({ type: 'theme', id })}
              >
                {name}
              </button>
            ))}
          </div>
          <NowPlaying player={player} state={state} item={getCurrentItem(state, items)} />
          <div className="grid gap-8 *:min-w-0">
            <Controls player={player} state={state} isAlone={items.length <= 1} />
            <Volume player={player} />
            <PlaybackOptions player={player} mode={state.mode} />
          </div>
        </div>
      </PageFrame>
      {view === 'playlist' && (
        <PlaylistView items={items} state={state} dispatch={player.dispatch} onImport={addMusic} onClose={close} />
      )}
      {view === 'bookmarks' && <BookmarkLibraryView onClose={close} />}
    </div>
  )
}

type PartProps = { player: MusicPlayer }

/** Also announces the new track, but not when one follows the other automatically. */
function skip(player: MusicPlayer, type: 'previous' | 'next') {
  player.dispatch({ type })
  announce(getCurrentItem(player.state.read(), meditationPlaylist.read())?.name ?? '')
}

/** The range of the position slider, in seconds, until the duration is known. */
const UNKNOWN_DURATION_RANGE = 100

function NowPlaying({ player, state, item }: PartProps & { state: PlayerState; item: PlaylistItem | undefined }) {
  const { position, duration } = useStored(player.time)
  const { length: downloadCount } = useStored(player.downloadingIds)
  return (
    <section className="text-center">
      {downloadCount > 0 && (
        <WaitingLine
          text={`正在下载 (${downloadCount}/${MEDITATION_TRACKS.length})...`}
          className="mb-6 justify-center"
        />
      )}
      <p className="text-small text-soft" role="status">
        {state.isPlaying ? '正在播放' : '已暂停'}
      </p>
      {/* The display font lacks rare characters, which the name of an import may have. */}
      <h2
        className={`mt-2 font-semibold text-display [overflow-wrap:anywhere] ${item?.isLocalFile ? '' : 'font-display'}`}
      >
        {item?.name ?? '未选择'}
      </h2>
      <p className="nums mt-4 mb-1 text-small text-soft">
        {formatTime(position)} / {formatTime(duration)}
      </p>
      <Slider
        label="播放位置"
        value={position}
        range={[0, duration || UNKNOWN_DURATION_RANGE]}
        step={0.1}
        onChange={player.seek}
      />
    </section>
  )
}

const Controls = ({ player, state, isAlone }: PartProps & { state: PlayerState; isAlone: boolean }) => (
  <div className="flex items-center justify-center gap-[32px]">
    <IconButton icon={SkipBack} label="上一首" size={24} disabled={isAlone} onClick={() => skip(player, 'previous')} />
    <span className="relative">
      <i aria-hidden className="halo" data-playing={state.isPlaying} />
      <button
        type="button"
        aria-label={state.isPlaying ? '暂停' : '播放'}
        className="relative grid size-[80px] place-items-center rounded-full bg-paper text-on-paper"
        onClick={() => player.dispatch({ type: state.isPlaying ? 'pause' : 'play' })}
      >
        {state.isPlaying ? <Pause size={32} /> : <Play size={32} className="translate-x-0.5" />}
      </button>
    </span>
    <IconButton icon={SkipForward} label="下一首" size={24} disabled={isAlone} onClick={() => skip(player, 'next')} />
  </div>
)

const Volume = ({ player }: PartProps) => (
  <div className="flex items-center gap-3 text-soft">
    <Volume2 size={20} className="flex-none" />
    <Slider label="音量" value={useStored(player.volume)} range={[0, 1]} step={0.01} onChange={player.setVolume} />
  </div>
)

const MODES: Readonly<Record<PlayerState['mode'], { label: string; icon: LucideIcon }>> = {
  list: { label: '列表循环', icon: Repeat },
  shuffle: { label: '随机播放', icon: Shuffle },
  single: { label: '单曲循环', icon: Repeat1 },
}
const SLEEP_MINUTES = [15, 30, 60]

/** The playback mode and the sleep timer. */
function PlaybackOptions({ player, mode }: PartProps & Pick<PlayerState, 'mode'>) {
  const minutes = useStored(player.sleepMinutes)
  const [isOpen, setIsOpen] = useState(false)
  const timerButton = useRef<HTMLButtonElement>(null)
  const handleTimerTap = () => {
    if (minutes) player.cancelSleepTimer()
    else setIsOpen(!isOpen)
  }
  const timerLabel = isOpen ? '收起选项' : '定时关闭'
  return (
    <div>
      <div className="flex flex-wrap justify-between gap-3">
        <Button kind="link" icon={MODES[mode].icon} onClick={() => player.dispatch({ type: 'mode' })}>
          {MODES[mode].label}
        </Button>
        <Button ref={timerButton} kind="link" icon={Moon} aria-expanded={isOpen} onClick={handleTimerTap}>
          {minutes ? `${minutes}分钟` : timerLabel}
        </Button>
      </div>
      {isOpen && (
        <div className="mt-3 grid grid-cols-3 gap-2 large-text:grid-cols-1">
          {SLEEP_MINUTES.map((option) => (
            <button
              key={option}
              type="button"
              className="choice px-0 text-paper"
              onClick={() => {
                player.startSleepTimer(option)
                setIsOpen(false)
                // Its label is now the chosen time.
                if (timerButton.current) focusSilently(timerButton.current)
              }}
            >
              {option}分钟
            </button>
          ))}
        </div>
      )}
    </div>
  )
}
