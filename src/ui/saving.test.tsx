import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { Modal } from './Modal'
import { Notices } from './notices'
import { alertIfNotSaved, INPUT_STAYS } from './saving'

test('alerts above an open dialog, only if saving fails, and passes the result on', async () => {
  const screen = await render(
    <>
      <Modal title="记一笔" onClose={() => {}}>
        内容
      </Modal>
      <Notices />
    </>,
  )
  const alert = screen.getByRole('dialog', { name: '没有保存成功' })
  const savedRecords = 3
  expect(await alertIfNotSaved(Promise.resolve(savedRecords))).toBe(savedRecords)
  await expect.element(alert).not.toBeInTheDocument()
  expect(await alertIfNotSaved(Promise.resolve(null), INPUT_STAYS)).toBeNull()
  await expect.element(alert).toHaveTextContent('填写的内容还在这里')
  await screen.getByRole('button', { name: '知道了' }).click()
  await expect.element(alert).not.toBeInTheDocument()
  await expect.element(screen.getByRole('dialog', { name: '记一笔' })).toBeVisible()
})
