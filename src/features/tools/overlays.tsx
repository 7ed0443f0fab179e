import { literal, object, optional, picklist } from 'valibot'
import { type OverlayTable, overlay, upcoming } from '@/blocks/overlays/overlay'

export const toolsOverlays = {
  finance: upcoming('财务管理', { back: 'pop' }),
  asset_manager: upcoming('资产管理', { back: 'pop' }),
  two_factor: upcoming('2FA验证器'),
  password: upcoming('密码保管箱'),
  reading: upcoming('本地阅读'),
  tasks: overlay(
    async () => (await import('./todo/TodoListScreen')).TodoListScreen,
    ({ onBack }) => ({ onBack }),
  ),
  focus_clock: overlay(
    async () => (await import('./focus/FocusClockScreen')).FocusClockScreen,
    ({ onBack, open }) => ({ onBack, onOpenCountdown: () => open('countdown_events') }),
  ),
  goals: upcoming('目标管理', { back: 'pop' }),
  ssh_terminal: upcoming('SSH终端'),
  habit: overlay(
    async () => (await import('./habits/HabitTrackerScreen')).HabitTrackerScreen,
    ({ onBack }) => ({ onBack }),
  ),
  mood_diary: upcoming('心情日记', {
    params: object({ initialTab: optional(picklist(['today', 'history'])), focus: optional(literal('ai_summary')) }),
  }),
  mood_health: upcoming('身心状态'),
  period_helper: upcoming('经期助手'),
} satisfies OverlayTable

declare module '@/services/windowEvents' {
  interface OverlayRegistry extends Readonly<typeof toolsOverlays> {}
}
