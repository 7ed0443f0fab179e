import { readText, writeCachedText } from '@/platform/keyValueStore'
import { SERVICE_URLS } from '@/services/serviceUrls'
import { toast } from '@/ui/notices'
import { MINUTE_MS } from '@/utils/days'
import { observable } from '@/utils/observable'
import { createPlayerState, getCurrentItem, type PlayerAction, playerReducer } from './playerState'
import { findImportAddress, meditationPlaylist, type PlaylistItem, preparePlaylist } from './playlist'
import { cacheAllMeditationTracks, deleteStoredCopy, downloadMeditationTrack, findStoredCopy } from './trackCache'
import { findTrack, getRemoteUrl, type MeditationTrack, type ThemeId } from './tracks'

const INDEX_KEY = 'meditation_current_track_v1'
const FIRST_VOLUME = 0.5
/** How long the message about an unplayable import is shown before the next track starts. */
const SKIP_MS = 2000
const ERROR_TYPES = ['UNKNOWN', 'ABORTED', 'NETWORK', 'DECODE', 'SRC_NOT_SUPPORTED']

/** The track that is loaded or being loaded. */
type Load = {
  item: PlaylistItem
  /** `false` until `audio` has a source, and after an error while the next source is being tried. */
  isReady: boolean
  /** Functions that find other URLs to try if the source fails. Each is called once. */
  otherSources: (() => Promise<string>)[]
}

export type MusicPlayer = ReturnType<typeof createMusicPlayer>

/** The music player, independent of React: it continues while another screen covers its own. */
export function createMusicPlayer(initialThemeId?: ThemeId) {
  preparePlaylist()
  const audio = new Audio()
  let items = meditationPlaylist.read()
  const playing = observable(createPlayerState(items, initialThemeId, readText(INDEX_KEY)))
  const time = observable({ position: 0, duration: 0 })
  const volume = observable(FIRST_VOLUME)
  const downloading = observable<readonly string[]>([])
  const sleepMinutes = observable<number | undefined>(undefined)
  let load: Load | undefined
  let sleepTimer: ReturnType<typeof setTimeout> | undefined
  let isOpen = false

  const take = (step: PlayerAction) => {
    const before = playing.read()
    playing.change((current) => playerReducer(current, items, step))
    if (!isOpen) return
    const { index, isPlaying } = playing.read()
    if (index !== before.index || getCurrentItem({ index }, items)?.id !== load?.item.id) void loadTrack()
    else if (isPlaying) start()
    else audio.pause()
  }

  const start = () => {
    if (!load?.isReady || !audio.paused) return
    // Retries after an error, as the network may be back.
    if (audio.error) return void loadTrack()
    audio.play().catch((error: Error) => {
      // Ignored: another track was loaded, or `onerror` handles it.
      if (error.name === 'AbortError' || audio.error) return
      console.error('Playback failed:', error)
      take({ type: 'pause' })
    })
  }

  const loadTrack = async () => {
    const { index } = playing.read()
    const item = getCurrentItem({ index }, items)
    silence()
    if (!item) return
    const track = findTrack(item.id)
    const mine: Load = { item, isReady: false, otherSources: track ? findOtherSources(track) : [] }
    load = mine
    writeCachedText(INDEX_KEY, String(index))
    const source = await (track ? findSource(track) : findImportAddress(item))
    if (load === mine) playFrom(source)
  }

  const playFrom = (source: string, position = 0) => {
    if (!load) return
    load.isReady = true
    audio.src = source
    audio.currentTime = position
    if (playing.read().isPlaying) start()
  }

  const silence = () => {
    load = undefined
    audio.removeAttribute('src')
    audio.load()
    time.change(() => ({ position: 0, duration: 0 }))
  }

  const handleMeditationAudioError = async () => {
    const mine = load
    const { error } = audio
    if (!mine?.isReady || !error) return
    mine.isReady = false
    const { name, isLocalFile, remoteUrl } = mine.item
    const source = audio.src.slice(0, 100)
    console.error('Audio error:', error.code, error.message || 'Unknown error', {
      source,
      name,
      isLocalFile,
      remoteUrl,
    })
    console.error(`Audio error type: MEDIA_ERR_${ERROR_TYPES[error.code] ?? ERROR_TYPES[0]} (${error.code})`)
    if (isLocalFile) return skip(mine)
    const position = audio.currentTime
    while (mine.otherSources.length > 0) {
      const findNext = mine.otherSources.shift()!
      const other = await findNext().catch(() => undefined)
      if (load !== mine) return
      if (other) return playFrom(other, position)
    }
    mine.isReady = true
    take({ type: 'pause' })
    toast('音频加载失败，请检查网络连接', { tone: 'warning' })
  }

  const skip = (mine: Load) => {
    toast(`“${mine.item.name}” 播放失败，自动播放下一首`, { tone: 'warning' })
    setTimeout(() => {
      if (load !== mine) return
      mine.isReady = true
      take({ type: items.length > 1 ? 'next' : 'pause' })
    }, SKIP_MS)
  }

  const fetchCopies = () =>
    whenIdle(() =>
      cacheAllMeditationTracks(
        items.map(({ id }) => id),
        initialThemeId,
        {
          onDownloading: (ids) => downloading.change(() => ids),
          // Switches to the copy, which plays on without a network.
          onStored: ({ id }, address) => load?.isReady && load.item.id === id && playFrom(address, audio.currentTime),
        },
      ),
    )

  const followList = () => {
    const before = items
    items = meditationPlaylist.read()
    take({ type: 'listChanged', before })
    if (items.length !== before.length) fetchCopies()
  }

  audio.volume = FIRST_VOLUME
  audio.onended = () => take({ type: 'ended', chance: Math.random() })
  audio.onerror = () => void handleMeditationAudioError()
  audio.ontimeupdate = audio.ondurationchange = () =>
    time.change(() => ({ position: audio.currentTime, duration: audio.duration || 0 }))
  // Phone calls and headset buttons also pause and resume the audio.
  audio.onpause = () => load?.isReady && audio.paused && !audio.ended && !audio.error && take({ type: 'pause' })
  audio.onplay = () => !audio.paused && take({ type: 'play' })

  let unfollow = () => {}
  return {
    playing,
    time,
    volume,
    downloading,
    sleepMinutes,
    take,
    open() {
      if (isOpen) return
      isOpen = true
      unfollow = meditationPlaylist.subscribe(followList)
      void loadTrack()
      fetchCopies()
    },
    close() {
      isOpen = false
      unfollow()
      clearTimeout(sleepTimer)
      silence()
    },
    seek(position: number) {
      audio.currentTime = position
      time.change((current) => ({ ...current, position }))
    },
    setVolume(value: number) {
      audio.volume = value
      volume.change(() => value)
    },
    /** Pauses the music after this many minutes. Without an argument, cancels the timer. */
    sleepIn(minutes?: number) {
      clearTimeout(sleepTimer)
      sleepMinutes.change(() => minutes)
      if (minutes === undefined) return
      sleepTimer = setTimeout(() => {
        sleepMinutes.change(() => undefined)
        take({ type: 'pause' })
      }, minutes * MINUTE_MS)
    },
  }
}

const findOtherSources = (track: MeditationTrack): Load['otherSources'] => {
  if (!SERVICE_URLS.meditationMusic) return []
  const fetchAnew = async () => {
    toast('本地音频加载失败，正在尝试从网络下载...', { tone: 'info' })
    // The cached copy may be the one that can't be played.
    await deleteStoredCopy(track)
    return downloadMeditationTrack(track)
  }
  return [fetchAnew, async () => getRemoteUrl(track)]
}

async function findSource(track: MeditationTrack): Promise<string> {
  if (!SERVICE_URLS.meditationMusic) return getRemoteUrl(track)
  const copy = await findStoredCopy(track).catch((error) => {
    console.error('Failed to load cached audio, using remote URL:', error)
    return undefined
  })
  return copy ?? getRemoteUrl(track)
}

function whenIdle(run: () => unknown) {
  if ('requestIdleCallback' in globalThis) requestIdleCallback(run, { timeout: 2000 })
  else setTimeout(run, 1000)
}
