import { literal, object, optional, picklist } from 'valibot'
import { type OverlayTable, overlay, upcoming } from '@/blocks/overlays/overlay'

export const toolsOverlays = {
  finance: upcoming('财务管理', { back: 'pop' }),
  asset_manager: upcoming('资产管理', { back: 'pop' }),
  two_factor: upcoming('2FA验证器'),
  password: upcoming('密码保管箱'),
  reading: upcoming('本地阅读'),
  tasks: upcoming('待办事项'),
  focus_clock: upcoming('专注时钟'),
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
  ssh_terminal: upcoming('SSH终端'),
  habit: upcoming('习惯打卡'),
  mood_diary: upcoming('心情日记', {
    params: object({ initialTab: optional(picklist(['today', 'history'])), focus: optional(literal('ai_summary')) }),
  }),
  mood_health: upcoming('身心状态'),
  period_helper: upcoming('经期助手'),
} satisfies OverlayTable

declare module '@/services/windowEvents' {
  interface OverlayRegistry extends Readonly<typeof toolsOverlays> {}
}
