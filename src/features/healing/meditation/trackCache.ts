/** Copies of the tracks: permanent files on a phone, and in a browser IndexedDB entries that expire after a day. */

import type { DBSchema } from 'idb'
import {
  deleteDeviceFile,
  downloadToDevice,
  findDeviceFile,
  hasDeviceFiles,
  readDeviceFile,
  renameDeviceFile,
  toPlayableUrl,
} from '@/platform/deviceFiles'
import { readAsDataUrl } from '@/platform/files'
import { indexedDatabase, withDatabase } from '@/platform/indexedDatabase'
import { SERVICE_URLS } from '@/services/serviceUrls'
import { DAY_MS } from '@/utils/days'
import { findTrack, getTrackUrl, type MeditationTrack } from './tracks'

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

/** Resolves to the URL of the copy; `undefined` if there is none or it has expired. */
export async function findStoredCopy(track: MeditationTrack): Promise<string | undefined> {
  if (hasDeviceFiles()) {
    const file = await findDeviceFile(getFileName(track))
    return file && file.size > 0 ? toPlayableUrl(file.uri) : undefined
  }
  const entry = await withDatabase(openCache, (database) => database.get('tracks', track.id))
  return entry && Date.now() - entry.timestamp < DAY_MS ? entry.dataUrl : undefined
}

export async function deleteStoredCopy(track: MeditationTrack) {
  if (hasDeviceFiles()) await deleteDeviceFile(getFileName(track))
  else await withDatabase(openCache, (database) => database.delete('tracks', track.id))
}

const runningDownloads = new Map<string, Promise<string>>()

/** Resolves to the URL of the copy, which it first downloads if necessary. */
export function downloadMeditationTrack(track: MeditationTrack): Promise<string> {
  const download =
    runningDownloads.get(track.id) ??
    fetchCopy(track)
      .catch((error) => {
        console.error(`Download failed for ${track.name}:`, error)
        throw error
      })
      .finally(() => runningDownloads.delete(track.id))
  runningDownloads.set(track.id, download)
  return download
}

async function fetchCopy(track: MeditationTrack): Promise<string> {
  const stored = await findStoredCopy(track)
  if (stored) return stored
  return hasDeviceFiles() ? fetchToDevice(track) : fetchToBrowser(track)
}

async function fetchToDevice(track: MeditationTrack): Promise<string> {
  const path = getFileName(track)
  // Renamed only when complete, so that an interrupted download is never played.
  const unfinished = `${path}.part`
  try {
    await downloadToDevice(getTrackUrl(track), unfinished)
    requireMusic(await readDeviceFile(unfinished))
    await renameDeviceFile(unfinished, path)
  } catch (error) {
    await deleteDeviceFile(unfinished)
    throw error
  }
  const file = await findDeviceFile(path)
  if (!file) throw new Error('Downloaded file is missing')
  return toPlayableUrl(file.uri)
}

async function fetchToBrowser(track: MeditationTrack): Promise<string> {
  const response = await fetch(getTrackUrl(track))
  if (!response.ok) throw new Error('下载失败')
  const dataUrl = await readAsDataUrl(await response.blob())
  requireMusic(dataUrl.slice(dataUrl.indexOf(',') + 1))
  const entry = { dataUrl, timestamp: Date.now() }
  await withDatabase(openCache, (database) => database.put('tracks', entry, track.id))
  return dataUrl
}

/** How many characters of a file are searched for the beginning of a web page. */
const CHECKED_BASE64_LENGTH = 64
/** An HTML tag, maybe after a byte order mark and blanks. */
const WEB_PAGE = /^(\xef\xbb\xbf)?\s*</

/** Throws if a file (in Base64) is empty or a web page: for missing files, some servers send these with status 200. */
function requireMusic(data: string) {
  if (!data) throw new Error('Downloaded file is empty (0 bytes)')
  if (WEB_PAGE.test(atob(data.slice(0, CHECKED_BASE64_LENGTH)))) throw new Error('Downloaded file is a web page')
}

type Progress = {
  /** Called when the download of a track begins, and when it has ended or was not needed. */
  onDownloading: (id: string, isRunning: boolean) => void
  onStored: (track: MeditationTrack, url: string) => void
}

/** Downloads the tracks that have no copy yet, one after the other, beginning with `firstId`. */
export async function cacheAllMeditationTracks(
  ids: readonly string[],
  firstId: string | undefined,
  { onDownloading, onStored }: Progress,
) {
  if (!SERVICE_URLS.meditationMusic) return
  const orderedIds = ids.toSorted((a, b) => Number(b === firstId) - Number(a === firstId))
  for (const track of orderedIds.flatMap((id) => findTrack(id) ?? [])) {
    try {
      if (await findStoredCopy(track)) continue
      onDownloading(track.id, true)
      onStored(track, await downloadMeditationTrack(track))
    } catch (error) {
      console.error(`Failed to download ${track.name}:`, error)
    } finally {
      onDownloading(track.id, false)
    }
  }
}
