import { shellPlugin } from './shell'

/** `data` is in Base64. */
type FilePart = { path: string; data: string; directory: 'CACHE' }
interface FilesystemPlugin {
  writeFile(part: FilePart): Promise<{ uri: string }>
  appendFile(part: FilePart): Promise<unknown>
}
interface SharePlugin {
  share(options: { title: string; files?: string[]; text?: string; url?: string }): Promise<unknown>
}

/** A name may be untrusted, or contain a date such as 6/24: its slashes must not lead to another folder. */
const withoutFolders = (name: string) => name.replace(/[/\\]/g, '_')

let isWriting = false

/**
 * Downloads a file in a browser. The shell's web view can't download, so there it opens the phone's share sheet, and
 * resolves to `false` if the user closes that, or if another file is still being written.
 */
export async function saveFile(name: string, content: Blob | string, type = 'application/json'): Promise<boolean> {
  const blob = typeof content === 'string' ? new Blob([content], { type }) : content
  const filesystem = shellPlugin<FilesystemPlugin>('Filesystem')
  const share = shellPlugin<SharePlugin>('Share')
  if (filesystem && share) {
    // After a double tap, two exports would mix their parts in one file.
    if (isWriting) return false
    isWriting = true
    const uri = await writeInParts(filesystem, withoutFolders(name), blob).finally(() => {
      isWriting = false
    })
    return share.share({ title: name, files: [uri] }).then(
      () => true,
      (failure) => {
        if (isClosedSheet(failure)) return false
        throw failure
      },
    )
  }
  const url = URL.createObjectURL(blob)
  const link = document.createElement('a')
  link.href = url
  link.download = name
  link.click()
  // The browser reads the URL after the click has returned.
  setTimeout(() => URL.revokeObjectURL(url), 10_000)
  return true
}

/** Android may end an application that passes a large file to a plugin at once. */
const PART_BYTES = 3 * 1024 * 1024

async function writeInParts(filesystem: FilesystemPlugin, path: string, blob: Blob): Promise<string> {
  const readPart = async (start: number): Promise<FilePart> => {
    const url = await readAsDataUrl(blob.slice(start, start + PART_BYTES))
    return { path, data: url.split(',')[1] ?? '', directory: 'CACHE' }
  }
  const { uri } = await filesystem.writeFile(await readPart(0))
  for (let start = PART_BYTES; start < blob.size; start += PART_BYTES)
    await filesystem.appendFile(await readPart(start))
  return uri
}

/** Closing the share sheet rejects, too: in browsers with an `AbortError`, in the plugin with this message. */
const isClosedSheet = ({ name, message }: Error) => name === 'AbortError' || message === 'Share canceled'

const getShareSheet = () => shellPlugin<SharePlugin>('Share') ?? navigator

export const hasShareSheet = () => getShareSheet().share !== undefined

/** Opens the share sheet with a text and an optional link; `missing` if there is no sheet or it fails. */
export async function shareText(title: string, text: string, url?: string): Promise<'shared' | 'closed' | 'missing'> {
  const sheet = getShareSheet()
  if (!sheet.share) return 'missing'
  try {
    await sheet.share({ title, text, url })
    return 'shared'
  } catch (failure) {
    return isClosedSheet(failure as Error) ? 'closed' : 'missing'
  }
}

export const readAsDataUrl = (file: Blob): Promise<string> =>
  new Promise((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(String(reader.result))
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(file)
  })

/**
 * Lets the user pick one file; `undefined` if they cancel. Chromium 92 to 112 don't report that, so the promise stays
 * pending: lock no button until it resolves.
 */
export const pickFile = (accept: string): Promise<File | undefined> =>
  new Promise((resolve) => {
    const input = document.createElement('input')
    const finish = () => {
      input.remove()
      resolve(input.files?.[0])
    }
    input.type = 'file'
    input.accept = accept
    input.hidden = true
    input.onchange = finish
    input.oncancel = finish
    // On iPhones, an input outside the page may never report the file.
    document.body.append(input)
    input.click()
  })

export type TextEncoding = 'utf-8' | 'gbk'

const BYTE_ORDER_MARK = [0xef, 0xbb, 0xbf]

/**
 * Chinese text that is not valid UTF-8 is assumed to be GBK. Less strict than a `TextDecoder` with `fatal`, which
 * rejects encoded surrogates: a single one would then make the whole text unreadable.
 */
export function detectTextEncoding(bytes: Uint8Array): TextEncoding {
  if (BYTE_ORDER_MARK.every((byte, index) => bytes[index] === byte)) return 'utf-8'
  let index = 0
  while (index < bytes.length) {
    const following = countContinuationBytes(bytes[index]!)
    if (following < 0) return 'gbk'
    for (let offset = 1; offset <= following; offset++) {
      if (!isContinuationByte(bytes[index + offset])) return 'gbk'
    }
    index += 1 + following
  }
  return 'utf-8'
}

const isContinuationByte = (byte = 0) => (byte & 0xc0) === 0x80

/** The number of continuation bytes after a UTF-8 lead byte; -1 if the lead byte is invalid. */
function countContinuationBytes(first: number): number {
  if (first < 0x80) return 0
  if (first < 0xc2 || first > 0xf4) return -1
  if (first < 0xe0) return 1
  return first < 0xf0 ? 2 : 3
}

/** Reads a text file, and detects its encoding if it is not given. */
export async function readFileAsText(
  file: Blob,
  knownEncoding?: TextEncoding,
): Promise<{ text: string; encoding: TextEncoding }> {
  const buffer = await file.arrayBuffer().catch((error) => {
    console.error('A file could not be read:', error)
    throw new Error('文件读取出错')
  })
  const encoding = knownEncoding ?? detectTextEncoding(new Uint8Array(buffer))
  return { text: new TextDecoder(encoding).decode(buffer), encoding }
}
