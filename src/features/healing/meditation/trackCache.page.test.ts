import { beforeEach, expect, inject, test, vi } from 'vitest'
import { readAsDataUrl } from '@/platform/files'
import { shellPlugin } from '@/platform/shell'
import { SERVICE_URLS } from '@/services/serviceUrls'
import { DAY_MS } from '@/utils/days'
import { findImportUrl } from './playlist'
import { cacheAllMeditationTracks, downloadMeditationTrack, findStoredCopy } from './trackCache'
import { MEDITATION_TRACKS } from './tracks'

vi.mock('@/platform/shell', () => ({ shellPlugin: vi.fn() }))
vi.spyOn(console, 'error').mockImplementation(() => {})

const [ocean] = MEDITATION_TRACKS
/** The first bytes of an MP3 file, in Base64. */
const MP3_START = btoa('ID3')
/** `behaviour` is that of the local music host, such as `answers`, `404`, or `half` for an interrupted download. */
const setHost = (behaviour: string) =>
  Object.assign(SERVICE_URLS, { meditationMusic: `${inject('outsideServices')}/${behaviour}/music` })

/** Mocks the file system of a phone: paths with their contents in Base64. */
const files = new Map<string, string>()
const filesystem = {
  async stat({ path }: { path: string }) {
    const data = files.get(path)
    if (data === undefined) throw new Error('File does not exist')
    return { size: data.length, uri: `file:///${path}` }
  },
  readFile: async ({ path }: { path: string }) => ({ data: files.get(path) }),
  deleteFile: async ({ path }: { path: string }) => files.delete(path),
  async rename({ from, to }: { from: string; to: string }) {
    files.set(to, files.get(from)!)
    files.delete(from)
  },
  async downloadFile({ path, url }: { path: string; url: string }) {
    // An interrupted download leaves the beginning of the file.
    files.set(path, MP3_START)
    const response = await fetch(url)
    if (!response.ok) throw new Error(`Error ${response.status}`)
    files.set(path, (await readAsDataUrl(await response.blob())).split(',')[1] ?? '')
  },
}

beforeEach(() => {
  files.clear()
  vi.mocked(shellPlugin).mockReturnValue(undefined)
  vi.useRealTimers()
})

test.each(['browser', 'phone'])('caches only complete audio files, and downloads them once (%s)', async (device) => {
  if (device === 'phone') vi.mocked(shellPlugin).mockReturnValue(filesystem)
  const reasons = { 404: /404|下载失败/, nothing: /0 bytes/, page: /web page/, half: /./ }
  for (const [behaviour, reason] of Object.entries(reasons)) {
    setHost(behaviour)
    await expect(downloadMeditationTrack(ocean)).rejects.toThrow(reason)
    expect(await findStoredCopy(ocean)).toBeUndefined()
    expect([...files.keys()]).toEqual([])
  }
  setHost('answers')
  const url = await downloadMeditationTrack(ocean)
  expect(await findStoredCopy(ocean)).toBe(url)
  // Another download would fail.
  setHost('404')
  expect(await downloadMeditationTrack(ocean)).toBe(url)
})

test('in a browser, downloads missing tracks, the requested one first, and discards copies after a day', async () => {
  setHost('answers')
  const stored: string[] = []
  const progress = { onDownloading: () => {}, onStored: ({ id }: { id: string }) => stored.push(id) }
  const ids = [...MEDITATION_TRACKS.map(({ id }) => id), 'imported']
  await cacheAllMeditationTracks(ids, 'local-yoga', progress)
  expect(stored).toEqual(['local-yoga', 'local-ocean', 'local-ambient1'])
  await cacheAllMeditationTracks(ids, undefined, progress)
  expect(stored).toHaveLength(3)
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + DAY_MS })
  expect(await findStoredCopy(ocean)).toBeUndefined()
})

test('finds an imported file after an update has moved the application folder', async () => {
  vi.mocked(shellPlugin).mockReturnValue(filesystem)
  files.set('meditation_music/meditation_7.mp3', MP3_START)
  const path = 'file:///before-the-update/meditation_music/meditation_7.mp3'
  const item = { id: '7', name: '雨', path, isLocalFile: true, addedAt: 7 }
  expect(await findImportUrl(item)).toBe('file:///meditation_music/meditation_7.mp3')
})
