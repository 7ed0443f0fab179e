/** Files in the application's own folder on a phone. Browsers have no such folder. */

import { Capacitor } from '@capacitor/core'
import { shellPlugin } from './shell'

type Place = { path: string; directory: 'DATA' }

interface FilesystemPlugin {
  stat(place: Place): Promise<{ size: number; uri: string }>
  readFile(place: Place): Promise<{ data: string }>
  writeFile(options: Place & { data: string; recursive: boolean }): Promise<{ uri: string }>
  downloadFile(options: Place & { url: string; recursive: boolean }): Promise<unknown>
  rename(options: { from: string; to: string; directory: 'DATA'; toDirectory: 'DATA' }): Promise<unknown>
  deleteFile(place: Place): Promise<unknown>
  rmdir(options: Place & { recursive: boolean }): Promise<unknown>
}
interface FilePickerPlugin {
  pickFiles(options: { types: string[]; limit: number; readData: boolean }): Promise<{ files: PickedFile[] }>
}
export type PickedFile = {
  name?: string
  path?: string
  /** In Base64. */
  data?: string
}

const getFilesystem = () => shellPlugin<FilesystemPlugin>('Filesystem')

export const hasDeviceFiles = () => getFilesystem() !== undefined

const at = (path: string): Place => ({ path, directory: 'DATA' })

function requireFilesystem() {
  const filesystem = getFilesystem()
  if (!filesystem) throw new Error('The shell has no file system')
  return filesystem
}

/** `undefined` if the file is missing. */
export const findDeviceFile = async (path: string): Promise<{ size: number; uri: string } | undefined> =>
  getFilesystem()
    ?.stat(at(path))
    .catch(() => undefined)

/** In Base64. */
export const readDeviceFile = async (path: string): Promise<string> =>
  (await requireFilesystem().readFile(at(path))).data

/** Takes the content in Base64; resolves to the URI of the file. */
export const writeDeviceFile = async (path: string, data: string): Promise<string> =>
  (await requireFilesystem().writeFile({ ...at(path), data, recursive: true })).uri

export const downloadToDevice = async (url: string, path: string): Promise<unknown> =>
  requireFilesystem().downloadFile({ ...at(path), url, recursive: true })

export const renameDeviceFile = async (from: string, to: string): Promise<unknown> =>
  requireFilesystem().rename({ from, to, directory: 'DATA', toDirectory: 'DATA' })

/** Ignores a file that is missing or can't be deleted. */
export const deleteDeviceFile = async (path: string): Promise<unknown> =>
  getFilesystem()
    ?.deleteFile(at(path))
    .catch(() => {})

/** Deletes the folder with its contents; ignores a missing one. */
export async function deleteDeviceFolder(path: string) {
  if (await findDeviceFile(path)) await requireFilesystem().rmdir({ ...at(path), recursive: true })
}

/** Converts the URI of a device file to a URL that the web view can load. */
export const toPlayableUrl = (uri: string): string => Capacitor.convertFileSrc(uri)

const getFilePicker = () => shellPlugin<FilePickerPlugin>('FilePicker')

export const hasFilePicker = () => getFilePicker() !== undefined

/** Lets the user pick one file, with its data; `undefined` if they cancel, or without a picker. */
export const pickDeviceFile = async (types: string[]): Promise<PickedFile | undefined> => {
  const picking = getFilePicker()?.pickFiles({ types, limit: 1, readData: true })
  return picking?.then(
    ({ files }) => files[0],
    (failure: Error) => {
      // The plugin also rejects if the user cancels.
      if (/cancel/i.test(failure.message)) return undefined
      throw failure
    },
  )
}
