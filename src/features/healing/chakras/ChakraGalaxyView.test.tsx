import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { CHAKRA_ZERO_SCORES } from '@/services/wellness/chakras'
import { ChakraGalaxyView } from './ChakraGalaxyView'

test.each([
  ['a blocked chakra', -20, /检测到能量中心存在频率偏差/],
  ['balanced chakras', 0, /没有明显阻塞/],
])('with %s, says so above the calibration button', async (_, heart, advice) => {
  const screen = await render(
    <ChakraGalaxyView
      profile={{ ...DEFAULT_USER_PROFILE, chakraStatus: { ...CHAKRA_ZERO_SCORES, heart } }}
      onBack={() => {}}
      onOpenCalibration={() => {}}
      onSelectChakra={() => {}}
    />,
  )
  await expect.element(screen.getByText(advice)).toBeVisible()
})
