import { afterEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { ResidencePlaceDialog } from './ResidencePlaceDialog'

afterEach(() => void vi.restoreAllMocks())

test('locating a first residence does not name it after the city of birth', async () => {
  vi.spyOn(navigator.geolocation, 'getCurrentPosition').mockImplementation((done) =>
    done({ coords: { longitude: 113.264, latitude: 23.129 } } as GeolocationPosition),
  )
  const profile = { ...DEFAULT_USER_PROFILE, birthPlace: { city: '哈尔滨市' }, residencePlace: undefined }
  const screen = await render(
    <ResidencePlaceDialog profile={profile} locateAtOnce onClose={() => {}} onSave={async () => true} />,
  )
  await expect.element(screen.getByLabelText('经度', { exact: true })).toHaveValue('113.264000')
  await expect.element(screen.getByLabelText('现居地址', { exact: true })).toHaveValue('定位获取')
})

test('saving replaces the message of a failed location request', async () => {
  vi.spyOn(navigator.geolocation, 'getCurrentPosition').mockImplementation((_, fail) =>
    fail?.({ code: GeolocationPositionError.PERMISSION_DENIED } as GeolocationPositionError),
  )
  const screen = await render(
    <ResidencePlaceDialog profile={DEFAULT_USER_PROFILE} locateAtOnce onClose={() => {}} onSave={async () => false} />,
  )
  const locationFailure = screen.getByText('定位失败，请检查系统定位权限。')
  await expect.element(locationFailure).toBeVisible()
  await screen.getByLabelText('经度', { exact: true }).fill('200')
  await screen.getByRole('button', { name: '保存' }).click()
  await expect.element(screen.getByText('经度不合法（-180 ~ 180）。')).toBeVisible()
  await expect.element(locationFailure).not.toBeInTheDocument()
})
