import type { DBSchema } from 'idb'
import {
  deleteDeviceFile,
  downloadToDevice,
  findDeviceFile,
  hasDeviceFiles,
  readDeviceFile,
  renameDeviceFile,
  toPlayableAddress,
} from '@/platform/deviceFiles'
import { readAsDataUrl } from '@/platform/files'
import { indexedDatabase } from '@/platform/indexedDatabase'
import { SERVICE_URLS } from '@/services/serviceUrls'
import { DAY_MS } from '@/utils/days'
import { findTrack, getRemoteUrl, type MeditationTrack } from './tracks'

/** Copies of the music on the device: files on a phone, which last, and records of a day in a browser. */

type CacheEntry = { dataUrl: string; timestamp: number }
interface CacheSchema extends DBSchema {
  tracks: { key: string; value: CacheEntry }
}
const openCache = indexedDatabase<CacheSchema>(
  'meditation_music_cache_v1',
  1,
  (db) => void db.createObjectStore('tracks'),
)

const getFileName = ({ id }: MeditationTrack) => `meditation_cache/cached_${id}.mp3`

/** The address of a copy that can be played, if there is one. */
export async function findStoredCopy(track: MeditationTrack): Promise<string | undefined> {
  if (hasDeviceFiles()) {
    const file = await findDeviceFile(getFileName(track))
    return file && file.size > 0 ? toPlayableAddress(file.uri) : undefined
  }
  const entry = await (await openCache()).get('tracks', track.id)
  return entry && Date.now() - entry.timestamp < DAY_MS ? entry.dataUrl : undefined
}

export async function deleteStoredCopy(track: MeditationTrack) {
  if (hasDeviceFiles()) await deleteDeviceFile(getFileName(track))
  else await (await openCache()).delete('tracks', track.id)
}

const running = new Map<string, Promise<string>>()

/** Answers the address of the copy on the device, which it first fetches where it is missing. */
export function downloadMeditationTrack(track: MeditationTrack): Promise<string> {
  const download =
    running.get(track.id) ??
    fetchCopy(track)
      .catch((error) => {
        console.error(`Download failed for ${track.name}:`, error)
        throw error
      })
      .finally(() => running.delete(track.id))
  running.set(track.id, download)
  return download
}

async function fetchCopy(track: MeditationTrack): Promise<string> {
  const stored = await findStoredCopy(track)
  if (stored) return stored
  return hasDeviceFiles() ? fetchToDevice(track) : fetchToBrowser(track)
}

async function fetchToDevice(track: MeditationTrack): Promise<string> {
  const path = getFileName(track)
  // Whatever ends the download early leaves no file that could be taken for music.
  const unfinished = `${path}.part`
  try {
    await downloadToDevice(getRemoteUrl(track), unfinished)
    requireMusic(await readDeviceFile(unfinished))
    await renameDeviceFile(unfinished, path)
  } catch (error) {
    await deleteDeviceFile(unfinished)
    throw error
  }
  const file = await findDeviceFile(path)
  if (!file) throw new Error('Downloaded file is missing')
  return toPlayableAddress(file.uri)
}

async function fetchToBrowser(track: MeditationTrack): Promise<string> {
  const response = await fetch(getRemoteUrl(track))
  if (!response.ok) throw new Error('下载失败')
  const dataUrl = await readAsDataUrl(await response.blob())
  requireMusic(dataUrl.slice(dataUrl.indexOf(',') + 1))
  await (await openCache()).put('tracks', { dataUrl, timestamp: Date.now() }, track.id)
  return dataUrl
}

/** So many signs of Base64 hold the beginning of a web page. */
const BEGINNING = 64
const WEB_PAGE = /^(\xef\xbb\xbf)?\s*</

/** Takes the file in Base64. A host that has lost it may answer with nothing, or with a page that says so. */
function requireMusic(data: string) {
  if (!data) throw new Error('Downloaded file is empty (0 bytes)')
  if (WEB_PAGE.test(atob(data.slice(0, BEGINNING)))) throw new Error('Downloaded file is a web page')
}

type Progress = {
  /** The tracks that are being fetched. */
  onDownloading: (ids: readonly string[]) => void
  onStored: (track: MeditationTrack, address: string) => void
}

/** Fetches what has no copy yet, one track after the other, and the wanted one first. */
export async function cacheAllMeditationTracks(
  ids: readonly string[],
  firstId: string | undefined,
  { onDownloading, onStored }: Progress,
) {
  if (!SERVICE_URLS.meditationMusic) return
  const wantedFirst = ids.toSorted((a, b) => Number(b === firstId) - Number(a === firstId))
  for (const track of wantedFirst.flatMap((id) => findTrack(id) ?? [])) {
    try {
      if (await findStoredCopy(track)) continue
      onDownloading([track.id])
      onStored(track, await downloadMeditationTrack(track))
    } catch (error) {
      console.error(`Failed to download ${track.name}:`, error)
    } finally {
      onDownloading([])
    }
  }
}
