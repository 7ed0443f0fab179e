import { afterEach, expect, inject, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { pickFile } from '@/platform/files'
import { SERVICE_URLS } from '@/services/serviceUrls'
import { Notices } from '@/ui/notices'
import { MeditationSpaceScreen } from './MeditationSpaceScreen'
import { meditationPlaylist } from './playlist'
import { downloadMeditationTrack, findStoredCopy } from './trackCache'
import { MEDITATION_TRACKS } from './tracks'

// Browsers don't let `vi.spyOn` replace the exports of a module.
vi.mock('@/platform/files', { spy: true })

vi.spyOn(console, 'error').mockImplementation(() => {})
/** `behaviour` is that of the local music host, such as `answers` or `404`. */
const setHost = (behaviour: string) =>
  Object.assign(SERVICE_URLS, { meditationMusic: `${inject('outsideServices')}/${behaviour}/music` })
afterEach(() => void Object.assign(SERVICE_URLS, { meditationMusic: '' }))

test('if a track fails to load, shows an error and pauses, and retries on the next tap', async () => {
  setHost('404')
  const screen = await render(
    <>
      <MeditationSpaceScreen onBack={() => {}} />
      <Notices />
    </>,
  )
  await screen.getByRole('button', { name: '播放', exact: true }).click()
  await expect.element(screen.getByText('音频加载失败，请检查网络连接')).toBeVisible()
  await expect.element(screen.getByText('已暂停')).toBeVisible()

  setHost('answers')
  await screen.getByRole('button', { name: '播放', exact: true }).click()
  await expect.element(screen.getByText(/\/ 0:01/)).toBeVisible()
  await expect.element(screen.getByText('正在播放')).toBeVisible()
})

test('downloads a track again if its cached copy can’t be played', async () => {
  setHost('answers')
  // Caches only the first bytes of an MP3 file.
  const broken = `data:audio/wav;base64,${btoa('ID3')}`
  const result = vi.spyOn(FileReader.prototype, 'result', 'get').mockReturnValue(broken)
  await downloadMeditationTrack(MEDITATION_TRACKS[0])
  result.mockRestore()
  const screen = await render(<MeditationSpaceScreen onBack={() => {}} />)
  await expect.element(screen.getByText('0:00 / 0:01')).toBeVisible()
  expect((await findStoredCopy(MEDITATION_TRACKS[0]))?.length).toBeGreaterThan(broken.length)
})

test('plays the next track at the end of one', async () => {
  // Its tracks last only a second.
  setHost('answers')
  const screen = await render(<MeditationSpaceScreen onBack={() => {}} />)
  await expect.element(screen.getByRole('heading', { name: '海浪之声' })).toBeVisible()
  await screen.getByRole('button', { name: '播放', exact: true }).click()
  await expect.element(screen.getByRole('heading', { name: '宁静时光' })).toBeVisible()
})

test('says so if an import could not be saved, and doesn’t play it', async () => {
  vi.mocked(pickFile).mockResolvedValueOnce(new File(['ID3'], '雨声.mp3', { type: 'audio/mp3' }))
  const screen = await render(
    <>
      <MeditationSpaceScreen onBack={() => {}} />
      <Notices />
    </>,
  )
  vi.spyOn(meditationPlaylist, 'change').mockResolvedValueOnce(false)
  await screen.getByRole('button', { name: '更多' }).click()
  await screen.getByText('导入本地音乐').click()
  await expect.element(screen.getByText('没有保存成功')).toBeVisible()
  await expect.element(screen.getByText('已暂停')).toBeVisible()
})
