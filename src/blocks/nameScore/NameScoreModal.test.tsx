import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { NameScoreModal } from './NameScoreModal'

test('scores a name by the corrected stroke counts, and saves the score', async () => {
  const onClose = vi.fn()
  const onSaveScore = vi.fn()
  const showMessage = vi.fn()
  const screen = await render(
    <NameScoreModal isPersonal name="李明" onClose={onClose} onSaveScore={onSaveScore} showMessage={showMessage} />,
  )
  await expect.element(screen.getByLabelText('李的笔画')).toHaveValue('7')
  await screen.getByLabelText('您的姓名').fill(' 李知远 ')
  await expect.element(screen.getByLabelText('知的笔画')).toHaveValue('8')
  await screen.getByLabelText('知的笔画').fill('4画')
  await screen.getByLabelText('远的笔画').fill('6')
  await screen.getByRole('button', { name: '开始评分' }).click()
  // The corrected counts are still there when the user returns from the result.
  await screen.getByRole('button', { name: '调整' }).click()
  await expect.element(screen.getByLabelText('远的笔画')).toHaveValue('6')
  await screen.getByRole('button', { name: '重新评分' }).click()
  await screen.getByRole('button', { name: '保存' }).click()
  expect(onSaveScore).toHaveBeenCalledExactlyOnceWith({
    tian: 8,
    ren: 11,
    di: 10,
    wai: 7,
    zong: 17,
    totalScore: 95,
    scoreLevel: '优秀',
    // As typed. Callers don't save it, as the profile and the configurations have their own names.
    name: ' 李知远 ',
  })
  expect(showMessage).toHaveBeenCalledWith('评分已保存', 'success')
  expect(onClose).toHaveBeenCalledOnce()
})

test('rejects an empty name, and offers to save the score only with `isPersonal`', async () => {
  const screen = await render(<NameScoreModal name="" onClose={() => {}} />)
  await screen.getByRole('button', { name: '开始评分' }).click()
  await expect.element(screen.getByRole('alert')).toHaveTextContent('姓名评分计算失败，请检查输入信息')
  await screen.getByLabelText('输入姓名').fill('王明')
  await screen.getByRole('button', { name: '开始评分' }).click()
  await expect.element(screen.getByRole('heading', { name: '王明' })).toBeVisible()
  expect(screen.getByRole('button', { name: '保存' }).query()).toBeNull()
})

test('requires the user to enter the strokes of an unknown character', async () => {
  const screen = await render(<NameScoreModal isPersonal name="𠮷田" onClose={() => {}} />)
  await screen.getByRole('button', { name: '开始评分' }).click()
  expect(screen.getByRole('heading', { name: '𠮷田' }).query()).toBeNull()
  await screen.getByLabelText('𠮷的笔画').fill('6')
  await screen.getByRole('button', { name: '开始评分' }).click()
  await expect.element(screen.getByRole('heading', { name: '𠮷田' })).toBeVisible()
})
