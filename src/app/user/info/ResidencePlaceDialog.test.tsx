import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { ResidencePlaceDialog } from './ResidencePlaceDialog'

test('saving replaces the message of a failed location request', async () => {
  vi.spyOn(navigator.geolocation, 'getCurrentPosition').mockImplementation((_, fail) =>
    fail?.({ code: 1 } as GeolocationPositionError),
  )
  const screen = await render(
    <ResidencePlaceDialog profile={DEFAULT_USER_PROFILE} locateAtOnce onClose={() => {}} onSave={async () => false} />,
  )
  const earlier = screen.getByText('定位失败，请检查系统定位权限。')
  await expect.element(earlier).toBeVisible()
  await screen.getByLabelText('经度', { exact: true }).fill('200')
  await screen.getByRole('button', { name: '保存' }).click()
  await expect.element(screen.getByText('经度不合法（-180 ~ 180）。')).toBeVisible()
  await expect.element(earlier).not.toBeInTheDocument()
})
