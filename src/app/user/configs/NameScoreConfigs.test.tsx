import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { readText, writeText } from '@/platform/keyValueStore'
import { getProfile, storedProfile, updateProfile } from '@/services/profile/profileStore'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { useStored } from '@/ui/hooks/useStored'
import { Notices } from '@/ui/notices'
import { NameScoreConfigs } from './NameScoreConfigs'
import { nameScoreConfigs } from './nameScoreStore'

const Tab = () => (
  <>
    <NameScoreConfigs profile={useStored(storedProfile)} onUpdateProfile={updateProfile} />
    <Notices />
  </>
)

/** Shows the two seeded configurations: the active one with the names of the sample person, and 小溪 (李四, 72 points). */
const open = () => {
  updateProfile(DEFAULT_USER_PROFILE)
  return render(<Tab />)
}
const listStored = () => JSON.parse(readText('user_profiles')!)

test('scores a configuration by its own name, and copies the result to the profile when it is activated', async () => {
  const screen = await open()
  const before = getProfile()
  const cards = screen.getByRole('listitem')
  await expect.element(cards.first()).toHaveTextContent('晨星当前使用姓名：林知远天人地评分：68分')

  await cards.nth(1).getByRole('button', { name: '重新评分' }).click()
  await expect.element(screen.getByLabelText('您的姓名')).toHaveValue('李四')
  await screen.getByLabelText('四的笔画').fill('5')
  await screen.getByRole('button', { name: '开始评分' }).click()
  await screen.getByRole('button', { name: '保存' }).click()
  await expect.element(cards.nth(1)).toHaveTextContent('人总天评分：90分')
  expect(getProfile()).toBe(before)

  await screen.getByRole('button', { name: '小溪', exact: true }).click()
  const nameScore = { totalScore: 90, scoreLevel: '优秀', tian: 8, ren: 12, di: 5, wai: 1, zong: 12 }
  expect(getProfile()).toMatchObject({ nickname: '小溪', realName: '李四', nameScore })
  await screen.getByRole('button', { name: '晨星', exact: true }).click()
  expect(getProfile()).toEqual(before)
  expect(listStored()[1]).toMatchObject({ realName: '李四', isActive: false, nameScore })
})

test('activating a configuration without grid values changes only total and level', async () => {
  const nameScore = { totalScore: 95, scoreLevel: '优秀', tian: 8, ren: 11, di: 10, wai: 7, zong: 17 }
  const screen = await open()
  updateProfile((profile) => ({ ...profile, nameScore }))
  await screen.getByRole('button', { name: '小溪', exact: true }).click()
  expect(getProfile().nameScore).toEqual({ ...nameScore, totalScore: 72, scoreLevel: '一般' })
})

test('a name without a score does not get that of another configuration', async () => {
  const screen = await open()
  updateProfile((profile) => ({ ...profile, realName: '', nameScore: undefined }))
  await screen.getByRole('button', { name: '小溪', exact: true }).click()
  await screen.getByRole('button', { name: '晨星', exact: true }).click()
  expect(getProfile()).toMatchObject({ realName: '', nameScore: undefined })
})

test('repeated ids are made unique', async () => {
  const repeated = [...nameScoreConfigs.read(), { id: '2', name: '旧友', realName: '王五', traits: ['福'] }]
  await writeText('user_profiles', JSON.stringify(repeated))
  await open()
  await vi.waitFor(() => expect(listStored().map(({ id }: { id: string }) => id)).toEqual(['1', '2', '3']))
})

test('deletes and restores any configuration but the active one', async () => {
  const friend = { id: '3', name: '旧友', realName: '王五', traits: ['人'] }
  await writeText('user_profiles', JSON.stringify([...nameScoreConfigs.read(), friend]))
  const screen = await open()
  await screen.getByRole('button', { name: '删除 晨星' }).click()
  await screen.getByRole('dialog', { name: '不能删除当前正在使用的配置' }).getByText('知道了').click()
  await screen.getByRole('button', { name: '删除 旧友' }).click()
  // The new one gets the id of the deleted one, so the restored list is numbered again.
  await screen.getByRole('button', { name: '添加配置' }).click()
  await screen.getByRole('button', { name: '撤销' }).click()
  const names = listStored().map(({ id, name }: { id: string; name: string }) => `${id} ${name}`)
  expect(names).toEqual(['1 晨星', '2 小溪', '3 旧友', '4 新用户 3'])
})
