import { literal, object, optional, picklist, string } from 'valibot'
import { asPage, type OverlayTable, overlay } from '@/blocks/overlays/overlay'

const moodDiary = overlay(
  async () => (await import('./mood/MoodDiaryScreen')).MoodDiaryScreen,
  ({ onBack, params }) => ({ onBack, ...params }),
  {
    params: object({ initialTab: optional(picklist(['today', 'history'])), focus: optional(literal('ai_summary')) }),
  },
)

const reading = overlay(
  async () => (await import('./reader/DocumentReaderScreen')).DocumentReaderScreen,
  ({ onBack, params }) => ({ onBack, ...params }),
  { params: object({ documentId: optional(string()) }) },
)

export const toolsOverlays = {
  finance: overlay(
    async () => (await import('./money/FinanceScreen')).FinanceScreen,
    ({ onBack, open }) => ({ onBack, onOpenAssets: () => open('asset_manager') }),
    { back: 'pop' },
  ),
  asset_manager: overlay(
    async () => (await import('./money/AssetManagerScreen')).AssetManagerScreen,
    ({ onBack }) => ({ onBack }),
    { back: 'pop' },
  ),
  two_factor: overlay(
    async () => (await import('./vault/TwoFactorScreen')).TwoFactorScreen,
    ({ onBack }) => ({ onBack }),
  ),
  password: overlay(
    async () => (await import('./vault/PasswordVaultScreen')).PasswordVaultScreen,
    ({ onBack }) => ({ onBack }),
  ),
  reading,
  reading_page: asPage(reading),
  tasks: overlay(
    async () => (await import('./todo/TodoListScreen')).TodoListScreen,
    ({ onBack }) => ({ onBack }),
  ),
  focus_clock: overlay(
    async () => (await import('./focus/FocusClockScreen')).FocusClockScreen,
    ({ onBack, open }) => ({ onBack, onOpenCountdown: () => open('countdown_events') }),
  ),
  goals: overlay(
    async () => (await import('./goals/GoalsScreen')).GoalsScreen,
    ({ profile, onBack, open }) => ({
      profile,
      onBack,
      onOpenTimeAware: () => open('time_aware'),
      onOpenDiary: () => open('reflect_diary'),
    }),
    { back: 'pop' },
  ),
  reflect_diary: overlay(
    async () => (await import('./goals/ReflectDiaryList')).ReflectDiaryList,
    ({ onBack }) => ({ onBack }),
    { back: 'pop' },
  ),
  ssh_terminal: overlay(
    async () => (await import('./terminal/SshTerminalScreen')).SshTerminalScreen,
    ({ onBack }) => ({ onBack }),
    { fullHeight: true },
  ),
  habit: overlay(
    async () => (await import('./habits/HabitTrackerScreen')).HabitTrackerScreen,
    ({ onBack }) => ({ onBack }),
  ),
  mood_diary: moodDiary,
  mood_diary_page: asPage(moodDiary),
  mood_health: overlay(
    async () => (await import('./mood/MoodBodyScreen')).MoodBodyScreen,
    ({ onBack }) => ({ onBack }),
  ),
  period_helper: overlay(
    async () => (await import('./cycle/PeriodTrackerScreen')).PeriodTrackerScreen,
    ({ onBack }) => ({ onBack }),
  ),
} satisfies OverlayTable

declare module '@/services/windowEvents' {
  interface OverlayRegistry extends Readonly<typeof toolsOverlays> {}
}
