import { expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { storedProfile, updateProfile } from '@/services/profile/profileStore'
import { useStored } from '@/ui/hooks/useStored'
import { Notices } from '@/ui/notices'
import { SideDrawerMenu } from './SideDrawerMenu'

const onClose = vi.fn()

function Menu() {
  const profile = useStored(storedProfile)
  return (
    <>
      <SideDrawerMenu
        isOpen
        onClose={onClose}
        onNavigate={() => {}}
        profile={profile}
        onUpdateProfile={updateProfile}
      />
      <Notices />
    </>
  )
}

test('asks before discarding profile changes, but not after saving them', async () => {
  const screen = await render(<Menu />)
  const openEditor = () => screen.getByRole('button', { name: /修改配置/ }).click()
  const nickname = screen.getByLabelText(/昵称/)
  const question = screen.getByText('修改还没有保存')

  await openEditor()
  await nickname.fill('小满')
  await screen.getByRole('button', { name: '保存配置' }).click()
  await openEditor()
  await userEvent.keyboard('{Escape}')
  await expect.element(nickname).not.toBeInTheDocument()
  await expect.element(question).not.toBeInTheDocument()

  await openEditor()
  await nickname.fill('别的')
  await userEvent.keyboard('{Escape}')
  await expect.element(question).toBeVisible()
  await screen.getByRole('button', { name: '放弃修改' }).click()
  await openEditor()
  await expect.element(nickname).toHaveValue('小满')
})

test('requires a birthday if nothing was entered, and the gender with the first birthday', async () => {
  const screen = await render(<Menu />)
  const card = screen.getByRole('button', { name: /修改配置/ })
  const save = screen.getByRole('button', { name: '保存配置' })
  const birthday = screen.getByLabelText('出生日期')
  await card.click()
  await save.click()
  await expect.element(birthday).toHaveFocus()
  await birthday.fill('1992-08-01')
  await save.click()
  await expect.element(screen.getByText('请选择性别')).toBeVisible()
  await screen.getByRole('radio', { name: '女' }).click()
  await save.click()
  await expect.element(card).toHaveTextContent('1992-08-01')
})

test('sets the double-hour with the time of birth, and clears it with the time', async () => {
  updateProfile((profile) => ({ ...profile, birthday: '1992-08-01' }))
  const screen = await render(<Menu />)
  const card = screen.getByRole('button', { name: /修改配置/ })
  const save = screen.getByRole('button', { name: '保存配置' })
  const time = screen.getByLabelText('或 精确时间')
  await card.click()
  await time.fill('21:30')
  await save.click()
  await expect.element(card).toHaveTextContent('亥时')

  await card.click()
  await time.fill('')
  await save.click()
  await expect.element(time).not.toBeInTheDocument()
  await expect.element(card).not.toHaveTextContent('时')
})

test('a swipe to the left closes the menu', async () => {
  const screen = await render(<Menu />)
  const menu = screen.getByRole('dialog', { name: '菜单' }).element()
  for (const [type, clientX] of [
    ['touchstart', 200],
    ['touchmove', 150],
    ['touchend', 100],
  ] as const) {
    const touch = new Touch({ identifier: 0, target: menu, clientX, clientY: 300 })
    menu.dispatchEvent(new TouchEvent(type, { changedTouches: [touch], bubbles: true }))
  }
  expect(onClose).toHaveBeenCalledOnce()
})
