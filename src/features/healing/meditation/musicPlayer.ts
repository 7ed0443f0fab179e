import { readText, writeCachedText } from '@/platform/keyValueStore'
import { SERVICE_URLS } from '@/services/serviceUrls'
import { toast } from '@/ui/notices'
import { MINUTE_MS } from '@/utils/days'
import { observable } from '@/utils/observable'
import { createPlayerState, getCurrentItem, type PlayerAction, playerReducer } from './playerState'
import { findImportUrl, meditationPlaylist, type PlaylistItem, preparePlaylist } from './playlist'
import { cacheAllMeditationTracks, deleteStoredCopy, downloadMeditationTrack, findStoredCopy } from './trackCache'
import { findTrack, getTrackUrl, type MeditationTrack, type ThemeId } from './tracks'

const INDEX_KEY = 'meditation_current_track_v1'
const INITIAL_VOLUME = 0.5
/** How long the message about an unplayable import is shown before the next track starts. */
const SKIP_DELAY_MS = 2000
/** By `MediaError.code`. */
const ERROR_TYPES = ['UNKNOWN', 'ABORTED', 'NETWORK', 'DECODE', 'SRC_NOT_SUPPORTED']

/** Enough to recognise a source in the log: the URL of a cached copy contains the whole file. */
const LOGGED_URL_LENGTH = 100

/** The track that is loaded or being loaded. */
type Load = {
  item: PlaylistItem
  /** Its index in the playlist, which is saved for the next time the player opens. */
  index: number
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
  const state = observable(createPlayerState(items, initialThemeId, readText(INDEX_KEY)))
  const time = observable({ position: 0, duration: 0 })
  const volume = observable(INITIAL_VOLUME)
  const downloadingIds = observable<readonly string[]>([])
  const sleepMinutes = observable<number | undefined>(undefined)
  let load: Load | undefined
  let sleepTimer: ReturnType<typeof setTimeout> | undefined
  let isOpen = false

  const dispatch = (action: PlayerAction) => {
    state.change((current) => playerReducer(current, items, action))
    if (!isOpen) return
    const { index, isPlaying } = state.read()
    // A track that has moved in the playlist is loaded again, and starts from the beginning.
    const isLoaded = load?.index === index && load.item.id === getCurrentItem({ index }, items)?.id
    if (!isLoaded) void loadTrack()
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
      dispatch({ type: 'pause' })
    })
  }

  const loadTrack = async () => {
    const { index } = state.read()
    const item = getCurrentItem({ index }, items)
    unload()
    if (!item) return
    const track = findTrack(item.id)
    const thisLoad: Load = { item, index, isReady: false, otherSources: track ? findOtherSources(track) : [] }
    load = thisLoad
    writeCachedText(INDEX_KEY, String(index))
    const source = await (track ? findSource(track) : findImportUrl(item))
    if (load === thisLoad) playFrom(source)
  }

  const playFrom = (source: string, position = 0) => {
    if (!load) return
    load.isReady = true
    audio.src = source
    audio.currentTime = position
    if (state.read().isPlaying) start()
  }

  const unload = () => {
    load = undefined
    audio.removeAttribute('src')
    audio.load()
    time.change(() => ({ position: 0, duration: 0 }))
  }

  const handleMeditationAudioError = async () => {
    const thisLoad = load
    const { error } = audio
    if (!thisLoad?.isReady || !error) return
    thisLoad.isReady = false
    const { name, isLocalFile, remoteUrl } = thisLoad.item
    const source = audio.src.slice(0, LOGGED_URL_LENGTH)
    console.error('Audio error:', error.code, error.message || 'Unknown error', {
      source,
      name,
      isLocalFile,
      remoteUrl,
    })
    console.error(`Audio error type: MEDIA_ERR_${ERROR_TYPES[error.code] ?? ERROR_TYPES[0]} (${error.code})`)
    if (isLocalFile) return skip(thisLoad)
    const position = audio.currentTime
    while (thisLoad.otherSources.length > 0) {
      const findNext = thisLoad.otherSources.shift()!
      const nextSource = await findNext().catch(() => undefined)
      if (load !== thisLoad) return
      if (nextSource) return playFrom(nextSource, position)
    }
    // Lets the next tap on play try again.
    thisLoad.isReady = true
    dispatch({ type: 'pause' })
    toast('音频加载失败，请检查网络连接', { tone: 'warning' })
  }

  const skip = (failed: Load) => {
    toast(`“${failed.item.name}” 播放失败，自动播放下一首`, { tone: 'warning' })
    setTimeout(() => {
      if (load !== failed) return
      // Lets the next tap on play try again, if there is no other track.
      failed.isReady = true
      // Also plays the next track if the player is paused.
      dispatch({ type: items.length > 1 ? 'next' : 'pause' })
    }, SKIP_DELAY_MS)
  }

  const fetchCopies = () =>
    whenIdle(() =>
      cacheAllMeditationTracks(
        items.map(({ id }) => id),
        initialThemeId,
        {
          onDownloading: (id, isRunning) =>
            downloadingIds.change((ids) => [...ids.filter((each) => each !== id), ...(isRunning ? [id] : [])]),
          // Switches to the copy, which plays on without a network.
          onStored: ({ id }, url) => {
            if (load?.isReady && load.item.id === id) playFrom(url, audio.currentTime)
          },
        },
      ),
    )

  const updateItems = () => {
    const before = items
    items = meditationPlaylist.read()
    dispatch({ type: 'listChanged', before })
    if (items.length !== before.length) fetchCopies()
  }

  audio.volume = INITIAL_VOLUME
  audio.onended = () => dispatch({ type: 'ended', chance: Math.random() })
  audio.onerror = () => void handleMeditationAudioError()
  audio.ontimeupdate = audio.ondurationchange = () =>
    time.change(() => ({ position: audio.currentTime, duration: audio.duration || 0 }))
  // Phone calls and headset buttons also pause and resume the audio. The events are late, so its state is checked.
  audio.onpause = () => {
    const isPlayable = load?.isReady && !audio.error
    if (isPlayable && audio.paused && !audio.ended) dispatch({ type: 'pause' })
  }
  audio.onplay = () => {
    if (!audio.paused) dispatch({ type: 'play' })
  }

  let unsubscribe = () => {}
  return {
    state,
    time,
    volume,
    downloadingIds,
    sleepMinutes,
    dispatch,
    /** Called again when a screen that covered the player's closes. */
    open() {
      if (isOpen) return
      isOpen = true
      unsubscribe = meditationPlaylist.subscribe(updateItems)
      void loadTrack()
      fetchCopies()
    },
    close() {
      isOpen = false
      unsubscribe()
      clearTimeout(sleepTimer)
      unload()
    },
    seek(position: number) {
      audio.currentTime = position
      time.change((current) => ({ ...current, position }))
    },
    setVolume(value: number) {
      audio.volume = value
      volume.change(() => value)
    },
    cancelSleepTimer() {
      clearTimeout(sleepTimer)
      sleepMinutes.change(() => undefined)
    },
    startSleepTimer(minutes: number) {
      clearTimeout(sleepTimer)
      sleepMinutes.change(() => minutes)
      sleepTimer = setTimeout(() => {
        sleepMinutes.change(() => undefined)
        dispatch({ type: 'pause' })
      }, minutes * MINUTE_MS)
    },
  }
}

const findOtherSources = (track: MeditationTrack): Load['otherSources'] => {
  if (!SERVICE_URLS.meditationMusic) return []
  const downloadAgain = async () => {
    toast('本地音频加载失败，正在尝试从网络下载...', { tone: 'info' })
    // The cached copy may be the one that can't be played.
    await deleteStoredCopy(track)
    return downloadMeditationTrack(track)
  }
  return [downloadAgain, async () => getTrackUrl(track)]
}

async function findSource(track: MeditationTrack): Promise<string> {
  if (!SERVICE_URLS.meditationMusic) return getTrackUrl(track)
  const copy = await findStoredCopy(track).catch((error) => {
    console.error('Failed to load cached audio, using remote URL:', error)
    return undefined
  })
  return copy ?? getTrackUrl(track)
}

const MAX_IDLE_WAIT_MS = 2000
/** For Safari, which has no `requestIdleCallback`. */
const FALLBACK_DELAY_MS = 1000

function whenIdle(run: () => unknown) {
  if ('requestIdleCallback' in globalThis) requestIdleCallback(run, { timeout: MAX_IDLE_WAIT_MS })
  else setTimeout(run, FALLBACK_DELAY_MS)
}
