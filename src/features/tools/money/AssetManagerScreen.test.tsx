import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { AssetManagerScreen } from './AssetManagerScreen'
import { assets } from './assets'

const open = () => render(<AssetManagerScreen onBack={() => {}} />)

test('deleting one sample removes them all, also for the next visit', async () => {
  const screen = await open()
  await expect.element(screen.getByText('示例数据，记下第一笔后消失')).toBeVisible()
  await screen.getByRole('button', { name: '删除 房贷' }).click()
  await expect.element(screen.getByText('还没有资产')).toBeVisible()
  await screen.unmount()
  await expect.element((await open()).getByText('还没有资产')).toBeVisible()
})

test.each([
  ['负债贷款', '5000', -5000],
  ['负债贷款', '-5000', -5000],
  ['现金存款', '-200', 200],
])('saves %s of %s as %i, without the samples', async (type, typed, amount) => {
  const screen = await open()
  await screen.getByRole('button', { name: '添加新资产' }).click()
  await screen.getByRole('radio', { name: type }).click()
  await screen.getByLabelText('金额').fill(typed)
  await screen.getByLabelText('名称').fill('其一')
  await screen.getByRole('button', { name: '确认保存' }).click()
  await expect.poll(() => assets.read().map((entry) => entry.amount)).toEqual([amount])
})
