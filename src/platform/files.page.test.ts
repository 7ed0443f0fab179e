import { afterEach, expect, test, vi } from 'vitest'
import { detectTextEncoding, readFileAsText, saveFile, shareText } from './files'
import { shellPlugin } from './shell'

vi.mock('@/platform/shell', () => ({ shellPlugin: vi.fn() }))

afterEach(() => void vi.unstubAllGlobals())

function installShell() {
  const share = vi.fn(async () => {})
  const writeFile = vi.fn(async ({ path }) => ({ uri: `cache/${path}` }))
  const appendFile = vi.fn(async (_part) => {})
  vi.mocked(shellPlugin).mockReturnValue({ share, writeFile, appendFile })
  return { share, writeFile, appendFile }
}

test('in the shell, writes a file to the cache folder and shares it', async () => {
  const { share, writeFile } = installShell()
  expect(await saveFile('日记.json', '一')).toBe(true)
  const utf8 = '\xe4\xb8\x80'
  expect(writeFile).toHaveBeenCalledWith({ path: '日记.json', data: btoa(utf8), directory: 'CACHE' })
  expect(share).toHaveBeenCalledWith({ title: '日记.json', files: ['cache/日记.json'] })
})

test('in the shell, writes a large file in parts, even after a double tap', async () => {
  const { writeFile, appendFile } = installShell()
  const text = '一a'.repeat(2_000_000)
  expect(await Promise.all([saveFile('日记.json', text), saveFile('日记.json', text)])).toEqual([true, false])
  const parts = [...writeFile.mock.calls, ...appendFile.mock.calls].map(([{ data }]) => data)
  expect(parts).toHaveLength(3)
  const blobs = parts.map(async (part) => (await fetch(`data:;base64,${part}`)).blob())
  expect((await new Blob(await Promise.all(blobs)).text()) === text).toBe(true)
})

test('slashes in a file name do not lead out of the cache folder', async () => {
  const { share } = installShell()
  await saveFile('../6/24.txt', '一')
  expect(share).toHaveBeenCalledWith({ title: '../6/24.txt', files: ['cache/.._6_24.txt'] })
})

test('a share sheet that the user closes is no error, unlike one that fails', async () => {
  const { share } = installShell()
  share.mockRejectedValueOnce(new Error('Share canceled'))
  expect(await saveFile('日记.json', '一')).toBe(false)
  share.mockRejectedValueOnce(new Error('No space left'))
  await expect(saveFile('日记.json', '一')).rejects.toThrow('No space left')
})

test('distinguishes a closed share sheet from a missing one', async () => {
  const share = vi.fn(async () => {})
  vi.stubGlobal('navigator', { share })
  vi.mocked(shellPlugin).mockReturnValue(undefined)
  expect(await shareText('塔罗', '今日一牌', 'https://example.com/')).toBe('shared')
  expect(share).toHaveBeenCalledWith({ title: '塔罗', text: '今日一牌', url: 'https://example.com/' })
  share.mockRejectedValueOnce(new DOMException('Share canceled by the user', 'AbortError'))
  expect(await shareText('塔罗', '今日一牌')).toBe('closed')
  share.mockRejectedValueOnce(new DOMException('No gesture', 'NotAllowedError'))
  expect(await shareText('塔罗', '今日一牌')).toBe('missing')
  vi.stubGlobal('navigator', {})
  expect(await shareText('塔罗', '今日一牌')).toBe('missing')
})

test.each([
  ['GBK', [0xb2, 0xe2, 0xca, 0xd4], 'gbk', '测试'],
  ['UTF-8', [0xe6, 0xb5, 0x8b, 0xe8, 0xaf, 0x95], 'utf-8', '测试'],
  ['UTF-8 with a byte order mark', [0xef, 0xbb, 0xbf, 0x61], 'utf-8', 'a'],
  ['an empty file', [], 'utf-8', ''],
])('reads %s', async (_name, bytes, encoding, text) => {
  expect(await readFileAsText(new Blob([new Uint8Array(bytes)]))).toEqual({ text, encoding })
})

test.each([
  ['a truncated character', [0xe6, 0xb5]],
  ['a lead byte below C2', [0xc1, 0x80]],
  ['a lead byte above F4', [0xf5, 0x80, 0x80, 0x80]],
  ['a continuation byte without a lead byte', [0x80]],
])('text with %s is not UTF-8, so it is assumed to be GBK', (_name, bytes) => {
  expect(detectTextEncoding(new Uint8Array(bytes))).toBe('gbk')
})
