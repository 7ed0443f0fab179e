import { afterEach, expect, inject, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { SERVICE_URLS } from '@/services/serviceUrls'
import { Notices } from '@/ui/notices'
import { MeditationSpaceScreen } from './MeditationSpaceScreen'
import { downloadMeditationTrack, findStoredCopy } from './trackCache'
import { MEDITATION_TRACKS } from './tracks'

vi.spyOn(console, 'error').mockImplementation(() => {})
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
  await expect.element(screen.getByText('宁静时光', { exact: true }).last()).toHaveRole('heading')
})

test('downloads a track again if its cached copy can’t be played', async () => {
  setHost('answers')
  const broken = vi.spyOn(FileReader.prototype, 'result', 'get').mockReturnValue('data:audio/wav;base64,SUQz')
  await downloadMeditationTrack(MEDITATION_TRACKS[0])
  broken.mockRestore()
  const screen = await render(<MeditationSpaceScreen onBack={() => {}} />)
  await expect.element(screen.getByText('0:00 / 0:01')).toBeVisible()
  expect((await findStoredCopy(MEDITATION_TRACKS[0]))?.length).toBeGreaterThan(8000)
})
