import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { DOWNLOAD_FINISHED, type DownloadProgress, type UpdateInfo } from '@/services/update/updateService'
import { UpdateDialog } from './UpdateDialog'

const plugin = vi.hoisted(() => ({
  installUpdate: vi.fn(),
  addListener: vi.fn(),
  removeAllListeners: vi.fn(async () => {}),
}))
const shell = vi.hoisted(() => ({ present: true }))
vi.mock('@/platform/shell', () => ({
  isNativeShell: () => shell.present,
  nativeRequest: vi.fn(),
  shellPlugin: () => (shell.present ? plugin : undefined),
}))

const info: UpdateInfo = {
  versionName: '2.5',
  versionCode: 7,
  buildNumber: 2500,
  url: 'https://updates.example/app.apk',
  releaseDate: '2026-12-01',
  releaseNotes: '1. 一\n2. 二',
  forceUpdate: false,
}
/** The `status` of a running download. */
const DOWNLOADING = 2
/** Sends a progress event of the native installer to the dialog. */
let report: (progress: DownloadProgress) => void = () => {}
const removeListener = vi.fn()

beforeEach(() => {
  vi.clearAllMocks()
  shell.present = true
  plugin.installUpdate.mockResolvedValue(undefined)
  plugin.addListener.mockImplementation(async (_, listener) => {
    report = listener
    return { remove: removeListener }
  })
})
afterEach(() => void vi.restoreAllMocks())

test('a forced update shows the download progress, and can be retried after the installer was cancelled', async () => {
  const onClose = vi.fn()
  const screen = await render(<UpdateDialog info={{ ...info, forceUpdate: true }} onClose={onClose} />)
  // There is no button to close or postpone it.
  expect(screen.getByRole('button').elements()).toHaveLength(1)
  await screen.getByRole('button', { name: '立即更新' }).click()
  // The size is not known yet.
  report({ downloaded: 0, total: -1, status: DOWNLOADING })
  await expect.element(screen.getByText('0%')).toBeVisible()
  report({ downloaded: 1536, total: 1024 ** 2, status: DOWNLOADING })
  await expect.element(screen.getByText('1.5 KB / 1 MB')).toBeVisible()
  report({ downloaded: 0, total: 0, status: DOWNLOAD_FINISHED })
  await expect.element(screen.getByRole('status')).toHaveTextContent('下载完成')
  await expect.element(screen.getByRole('button')).toBeDisabled()
  // The user returns from the installer.
  document.dispatchEvent(new Event('visibilitychange'))
  await expect.element(screen.getByRole('button', { name: '立即更新' })).toBeEnabled()
  expect(onClose).not.toHaveBeenCalled()
})

test('removes its progress listener when it closes', async () => {
  const screen = await render(<UpdateDialog info={info} onClose={() => {}} />)
  await screen.unmount()
  await vi.waitFor(() => expect(removeListener).toHaveBeenCalledOnce())
})

test('shows why an update failed, and lets the user postpone it', async () => {
  plugin.installUpdate.mockRejectedValueOnce(new Error('签名不符')).mockRejectedValueOnce(new Error())
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const onClose = vi.fn()
  const screen = await render(<UpdateDialog info={info} onClose={onClose} />)
  for (const message of ['签名不符', '启动下载失败，请稍后重试']) {
    await screen.getByRole('button', { name: '立即更新' }).click()
    await expect.element(screen.getByRole('alert')).toHaveTextContent(message)
  }
  await screen.getByRole('button', { name: '以后再说' }).click()
  expect(onClose).toHaveBeenCalledOnce()
})

test('in a browser, even a forced update closes after opening the download URL', async () => {
  shell.present = false
  const open = vi.spyOn(window, 'open').mockReturnValue(null)
  const onClose = vi.fn()
  const screen = await render(<UpdateDialog info={{ ...info, forceUpdate: true }} onClose={onClose} />)
  await screen.getByRole('button', { name: '立即更新' }).click()
  await vi.waitFor(() => expect(onClose).toHaveBeenCalledOnce())
  expect(open).toHaveBeenCalledWith(info.url, '_blank', 'noopener')
})
