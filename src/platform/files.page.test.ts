import { expect, test, vi } from 'vitest'
import { saveFile } from './files'
import { shellPlugin } from './shell'

vi.mock('./shell', () => ({ shellPlugin: vi.fn() }))

test('the shell shares a file, and tells a closed share sheet from a failure', async () => {
  const share = vi.fn(async () => {})
  const writeFile = vi.fn(async ({ path }) => ({ uri: `cache/${path}` }))
  vi.mocked(shellPlugin).mockReturnValue({ share, writeFile })
  expect(await saveFile('日记.json', '一')).toBe(true)
  expect(writeFile).toHaveBeenCalledWith({ path: '日记.json', data: btoa('\xe4\xb8\x80'), directory: 'CACHE' })
  expect(share).toHaveBeenCalledWith({ title: '日记.json', files: ['cache/日记.json'] })

  share.mockRejectedValueOnce(new Error('Share canceled'))
  expect(await saveFile('日记.json', '一')).toBe(false)
  share.mockRejectedValueOnce(new Error('No space left'))
  await expect(saveFile('日记.json', '一')).rejects.toThrow('No space left')
})
