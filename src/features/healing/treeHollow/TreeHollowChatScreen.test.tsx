import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { aiService } from '@/services/ai/aiService'
import { Notices, toast } from '@/ui/notices'
import { savedDoodles } from './doodles'
import { treeHollowContextStore } from './memory'
import { currentSessionId, treeHollowSessions } from './sessions'
import { TreeHollowChatScreen } from './TreeHollowChatScreen'

/** A request to the mocked AI; the test sends its reply piece by piece. */
type Request = { prompt: string; sendPiece: (text: string) => void; end: () => void; fail: (error: Error) => void }
let requests: Request[]

beforeEach(() => {
  requests = []
  vi.spyOn(aiService, 'generateContentStream').mockImplementation(
    (prompt, sendPiece, _history, signal) =>
      new Promise((resolve, reject) => {
        signal?.addEventListener('abort', () => reject(signal.reason))
        requests.push({ prompt, sendPiece, end: () => resolve(''), fail: reject })
      }),
  )
  vi.spyOn(console, 'error').mockImplementation(() => {})
  vi.spyOn(console, 'warn').mockImplementation(() => {})
})

afterEach(() => page.viewport(390, 844))

/** The height that an open keyboard leaves. */
const openKeyboard = () => page.viewport(390, 420)
const open = () =>
  render(
    <div style={{ height: '100dvh' }}>
      <TreeHollowChatScreen onBack={() => {}} onOpenMoodDiary={() => {}} />
      <Notices />
    </div>,
  )
type Screen = Awaited<ReturnType<typeof open>>

const write = async (screen: Screen, text: string) => {
  await screen.getByLabelText('输入').fill(text)
  await userEvent.keyboard('{Enter}')
}
const nextRequest = async (count = 1) => {
  await vi.waitFor(() => expect(requests).toHaveLength(count))
  return requests[count - 1]!
}
const listContents = (index = 0) => treeHollowSessions.read()[index]?.messages.map(({ content }) => content)
const listMemories = async () =>
  (await (await treeHollowContextStore.getDB()).getAll('messages')).map(({ content }) => content)

test('shows emergency numbers as soon as the draft mentions danger, and even if the AI fails', async () => {
  await openKeyboard()
  const screen = await open()
  await screen.getByLabelText('输入').fill('我不想活了')
  const help = screen.getByRole('link', { name: '110' })
  await expect.element(help).toBeInViewport()
  expect(requests).toHaveLength(0)
  await userEvent.keyboard('{Enter}')
  ;(await nextRequest()).fail(new Error('没有网络'))
  await expect.element(screen.getByText(/晚风似乎走得有点远/)).toBeVisible()
  await expect.element(help).toBeInViewport()
})

test('a toast does not cover the emergency numbers', async () => {
  await openKeyboard()
  const screen = await open()
  await screen.getByLabelText('输入').fill('我不想活了')
  const help = screen.getByRole('link', { name: '110' })
  await expect.element(help).toBeVisible()
  toast('涂鸦已保存')
  const message = screen.getByText('涂鸦已保存')
  await expect.element(message).toBeVisible()
  expect(message.element().getBoundingClientRect().bottom).toBeLessThan(help.element().getBoundingClientRect().top)
})

test('a retry replaces the message about a failed reply, which never enters the prompt or the memory', async () => {
  const screen = await open()
  await write(screen, '今天又加班到十一点')
  const failed = await nextRequest()
  failed.sendPiece('辛苦')
  failed.fail(new Error('没有网络'))
  await screen.getByRole('button', { name: '重试' }).click()
  const { prompt, sendPiece, end } = await nextRequest(2)
  expect(prompt).toMatch(/history_rounds: 1\n[\s\S]*用轻松的风格[\s\S]*用户最新倾诉：今天又加班到十一点$/)
  sendPiece('辛苦了，先喝口水。')
  end()
  await expect.poll(listMemories).toEqual(['今天又加班到十一点', '辛苦了，先喝口水。'])
  expect(listContents()).toEqual(['今天又加班到十一点', '辛苦了，先喝口水。'])
  // The reply changes neither of them.
  expect(treeHollowSessions.read()[0]).toMatchObject({ title: '今天又加班到十一点', preview: '今天又加班到十一点' })
})

test('adds a reply to its own chat, even after the user has started another or left', async () => {
  const first = await open()
  await write(first, '想家了')
  const { sendPiece, end } = await nextRequest()
  sendPiece('嗯，')
  await first.getByRole('button', { name: '开始新对话' }).click()
  await write(first, '说点开心的')
  await nextRequest(2)
  await first.unmount()
  sendPiece('家里有谁在等你？')
  end()
  await expect.poll(() => listContents(1)).toEqual(['想家了', '嗯，家里有谁在等你？'])
  expect(listContents(0)).toEqual(['说点开心的'])
})

test('deleting a chat cancels its reply, and deletes its memory unless undone', async () => {
  const screen = await open()
  await write(screen, '没跟别人说过')
  const { sendPiece } = await nextRequest()
  await expect.poll(listMemories).toHaveLength(1)
  sendPiece('嗯，')
  sendPiece('慢慢说')
  await screen.getByRole('button', { name: '历史对话' }).click()
  const deleteButton = screen.getByRole('button', { name: '删除对话 没跟别人说过' })
  await deleteButton.click()
  sendPiece('我在听')
  await screen.getByRole('button', { name: '撤销' }).click()
  await expect.element(deleteButton).toBeVisible()
  expect(currentSessionId.read()).toBe(treeHollowSessions.read()[0]!.id)
  expect(listContents()).toEqual(['没跟别人说过', '嗯，慢慢说'])
  expect(await listMemories()).toHaveLength(1)
  await deleteButton.click()
  await expect.element(screen.getByText('还没有对话记录')).toBeVisible()
  // Ends the time in which the deletion can be undone.
  dispatchEvent(new Event('pagehide'))
  await expect.poll(listMemories).toEqual([])
})

test('if saving a message fails, keeps it in the field and sends no request until the next attempt', async () => {
  const screen = await open()
  vi.spyOn(treeHollowSessions, 'change').mockResolvedValueOnce(false)
  await write(screen, '只想说一次')
  await expect.element(screen.getByRole('dialog')).toHaveTextContent('填写的内容还在这里')
  await screen.getByRole('button', { name: '知道了' }).click()
  await expect.element(screen.getByLabelText('输入')).toHaveValue('只想说一次')
  expect(requests).toHaveLength(0)
  await userEvent.keyboard('{Enter}')
  await nextRequest()
  await expect.element(screen.getByLabelText('输入')).toHaveValue('')
})

test('keeps the draft when the screen closes, and offers undo if a suggested opening replaces it', async () => {
  const first = await open()
  await first.getByLabelText('输入').fill('其实我')
  await first.unmount()
  const screen = await open()
  await expect.element(screen.getByLabelText('输入')).toHaveValue('其实我')
  await screen.getByRole('button', { name: '最近有点焦虑' }).click()
  await expect.element(screen.getByLabelText('输入')).toHaveValue('最近有点焦虑')
  await screen.getByRole('button', { name: '撤销' }).click()
  await expect.element(screen.getByLabelText('输入')).toHaveValue('其实我')
})

test('adds earlier messages to the prompt if they are related to the new one', async () => {
  const screen = await open()
  // Each is answered. The first is then no longer among the last ten messages, which every prompt contains.
  for (const [index, text] of ['我养的猫叫年糕', ...'一二三四五'].entries()) {
    await write(screen, text)
    const { sendPiece, end } = await nextRequest(index + 1)
    sendPiece(`嗯${index}`)
    end()
    await expect.poll(listMemories).toHaveLength(2 * index + 2)
  }
  await write(screen, '年糕今天不吃东西')
  expect((await nextRequest(7)).prompt).toContain('text: "我养的猫叫年糕"')
})

test('keeps the drawing when its panel closes, saves it, and can delete it with undo', async () => {
  const screen = await open()
  await screen.getByRole('button', { name: '心情涂鸦' }).click()
  await screen.getByRole('img', { name: '画布' }).click()
  await screen.getByRole('button', { name: '关闭' }).click()
  await screen.getByRole('button', { name: '心情涂鸦' }).click()
  /** Counts the pixels that are not transparent. The fourth value of each pixel is its opacity. */
  const countInk = () => {
    const canvas = screen.getByRole('img', { name: '画布' }).element() as HTMLCanvasElement
    const { data } = canvas.getContext('2d')!.getImageData(0, 0, canvas.width, canvas.height)
    return data.filter((value, index) => index % 4 === 3 && value > 0).length
  }
  await expect.poll(countInk).toBeGreaterThan(0)
  await screen.getByRole('button', { name: '保存' }).click()
  await expect.element(screen.getByText('涂鸦已保存')).toBeVisible()
  await screen.getByRole('button', { name: '已保存 1 张' }).click()
  await screen.getByRole('button', { name: /^删除 .* 的涂鸦$/ }).click()
  expect(savedDoodles.read()).toEqual([])
  await screen.getByRole('button', { name: '撤销' }).click()
  expect(savedDoodles.read()).toHaveLength(1)
})
