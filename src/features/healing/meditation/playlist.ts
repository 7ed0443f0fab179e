import { boolean, type InferOutput, number, object, optional, string } from 'valibot'
import {
  deleteDeviceFile,
  findDeviceFile,
  hasFilePicker,
  pickDeviceFile,
  toPlayableUrl,
  writeDeviceFile,
} from '@/platform/deviceFiles'
import { pickFile } from '@/platform/files'
import { writeDefaultText } from '@/platform/keyValueStore'
import { storedList } from '@/platform/storedValue'
import { createTimeId } from '@/utils/ids'
import { findTrack, getTrackUrl, MEDITATION_TRACKS, type MeditationTrack } from './tracks'

const PlaylistItemSchema = object({
  /** That of the built-in track. For an import, it begins with the time of the import. */
  id: string(),
  name: string(),
  /** The URL of a built-in track, or the `file:` or `blob:` URI of an import. */
  path: string(),
  /** Only for built-in tracks. */
  remoteUrl: optional(string()),
  isLocalFile: boolean(),
  addedAt: number(),
})
export type PlaylistItem = InferOutput<typeof PlaylistItemSchema>

export const meditationPlaylist = storedList('meditation_playlist_v1', PlaylistItemSchema)

/** The playlist item of a built-in track, with its current URL. */
const toBuiltInItem = (item: Pick<PlaylistItem, 'name' | 'addedAt'>, track: MeditationTrack): PlaylistItem => {
  const { name, addedAt } = item
  const remoteUrl = getTrackUrl(track)
  return { id: track.id, name, path: remoteUrl, remoteUrl, isLocalFile: false, addedAt }
}

const isTemporary = ({ isLocalFile, path }: PlaylistItem) => isLocalFile && path.startsWith('blob:')

/**
 * Updates the URLs of the built-in tracks, and restores the tracks if the list is empty. Keeps only imports that are
 * files on the device: `blob:` URLs expire when the page closes, and web URLs from a forged backup could track users.
 */
export function preparePlaylist() {
  const stored = meditationPlaylist.read()
  for (const { path } of stored.filter(isTemporary)) URL.revokeObjectURL(path)
  const usable = stored.flatMap((item) => {
    const track = findTrack(item.id)
    if (track) return toBuiltInItem(item, track)
    return item.isLocalFile && item.path.startsWith('file:') ? item : []
  })
  const addedAt = Date.now()
  const items =
    usable.length > 0 ? usable : MEDITATION_TRACKS.map((track) => toBuiltInItem({ name: track.name, addedAt }, track))
  if (JSON.stringify(items) !== JSON.stringify(stored)) writeDefaultText(meditationPlaylist.key, JSON.stringify(items))
}

const AUDIO_TYPES = ['audio/mpeg', 'audio/mp3', 'audio/wav', 'audio/ogg']
const AUDIO_NAME = /\.(mp3|wav|ogg|flac|m4a)$/i
const withoutExtension = (name: string) => name.replace(/\.[^.]*$/, '')

/** Lets the user pick an audio file; `undefined` if they cancel. */
export const importMusic = (): Promise<PlaylistItem | undefined> =>
  hasFilePicker() ? importToDevice() : importTemporarily()

async function importToDevice(): Promise<PlaylistItem | undefined> {
  const file = await pickDeviceFile(AUDIO_TYPES)
  if (!file) return undefined
  if (!file.data) throw new Error(file.path ? '无法读取文件数据 (可能文件过大)' : '无法读取文件')
  const addedAt = Date.now()
  const path = await writeDeviceFile(getImportPath(String(addedAt), file.name), file.data)
  const name = (file.name && withoutExtension(file.name)) || '未知音频'
  return { id: String(addedAt), name, path, isLocalFile: true, addedAt }
}

const IMPORT_FOLDER = 'meditation_music'

/** Uses only a plain extension of the file name, which is untrusted and could lead to another folder. */
export function getImportPath(id: string, name = '') {
  const extension = name.split('.').at(-1)!
  return `${IMPORT_FOLDER}/meditation_${id}.${/^[a-z0-9]+$/i.test(extension) ? extension : 'mp3'}`
}

/** In a browser, the import stays in the playlist only until the player is opened again. */
async function importTemporarily(): Promise<PlaylistItem | undefined> {
  const file = await pickFile('audio/*')
  if (!file) return undefined
  if (!file.type.includes('audio') && !AUDIO_NAME.test(file.name)) {
    throw new Error('请选择音频文件 (mp3, wav, ogg, flac, m4a)')
  }
  const path = URL.createObjectURL(file)
  return { id: createTimeId(), name: withoutExtension(file.name), path, isLocalFile: true, addedAt: Date.now() }
}

/** Relative to the application's folder: iOS moves that with each update, so the saved URI may be outdated. */
const getRelativePath = ({ path }: PlaylistItem) => `${IMPORT_FOLDER}/${path.split('/').at(-1)}`

export async function findImportUrl(item: PlaylistItem): Promise<string> {
  const file = await findDeviceFile(getRelativePath(item))
  return toPlayableUrl(file?.uri ?? item.path)
}

/** Called once the user can no longer undo the removal from the list. */
export function deleteImportedFile(item: PlaylistItem) {
  if (isTemporary(item)) URL.revokeObjectURL(item.path)
  else void deleteDeviceFile(getRelativePath(item))
}
