import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { aiService } from '@/services/ai/aiService'
import { getProfile, storedProfile, updateProfile } from '@/services/profile/profileStore'
import { DEFAULT_TOTEM_RESULT, withTotemGuardian } from '@/services/profile/testResults'
import { useStored } from '@/ui/hooks/useStored'
import { scoreTotemTest } from './scoring'
import { TotemReportScreen } from './TotemReportScreen'

const ask = vi.spyOn(aiService, 'generateContentStream')
vi.spyOn(console, 'error').mockImplementation(() => {})

function Report({ useAI }: { useAI: boolean }) {
  const profile = useStored(storedProfile)
  return (
    <TotemReportScreen
      profile={profile}
      result={profile.totemGuardian ?? DEFAULT_TOTEM_RESULT}
      useAIInterpretation={useAI}
      onUpdateProfile={updateProfile}
      onBack={() => {}}
      onRetest={() => {}}
    />
  )
}
const readSavedText = () => getProfile().totemGuardian?.aiText

test('saves nothing for the sample result', async () => {
  const screen = await render(<Report useAI={false} />)
  await screen.getByRole('button', { name: '开始解析' }).click()
  await expect.element(screen.getByText('当前主题：把视野落到净化上。')).toBeVisible()
  expect(getProfile().totemGuardian).toBeUndefined()
})

test('saves an AI analysis, but no text that replaces it after a failure or without AI', async () => {
  updateProfile(withTotemGuardian({ ...scoreTotemTest({}), lastUpdated: '2026-01-05T08:00:00.000Z' }))
  const screen = await render(<Report useAI />)
  ask.mockRejectedValueOnce(new Error('?'))
  await screen.getByRole('button', { name: '开始解析' }).click()
  await expect.element(screen.getByText('AI 解析暂时不可用，已切换为离线解析。')).toBeVisible()
  await expect.element(screen.getByText('你在“视野”与“净化”之间寻找平衡。')).toBeVisible()
  expect(readSavedText()).toBeUndefined()

  ask.mockResolvedValueOnce(' 先看远处。 ')
  await screen.getByRole('button', { name: '重新解析' }).click()
  await expect.element(screen.getByText('先看远处。')).toBeVisible()
  expect(readSavedText()).toBe('先看远处。')

  await screen.rerender(<Report useAI={false} />)
  await screen.getByRole('button', { name: '重新解析' }).click()
  await expect.element(screen.getByText('提醒：过度理性，以及压抑情绪。')).toBeVisible()
  expect(readSavedText()).toBe('先看远处。')
})

test('scrolls to the top for the report of a new test', async () => {
  const finish = (lastUpdated: string) => updateProfile(withTotemGuardian({ ...scoreTotemTest({}), lastUpdated }))
  finish('2026-01-05T08:00:00.000Z')
  const screen = await render(
    <div className="h-96">
      <Report useAI={false} />
    </div>,
  )
  const page = () => screen.getByRole('main').element()
  page().scrollTop = 500
  // The page is long enough to be scrolled.
  expect(page().scrollTop).toBe(500)
  finish('2026-02-05T08:00:00.000Z')
  await expect.poll(() => page().scrollTop).toBe(0)
})
