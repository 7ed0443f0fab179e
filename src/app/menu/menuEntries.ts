import { MessageCircle, Sprout } from 'lucide-react'

/** The first entries, with a note each. For new ids, see `MENU_GROUPS`. */
export const MAIN_ENTRIES = [
  { id: 'agent_chat', name: '智能体对话', note: '随时解答你的健康与运势困惑', icon: MessageCircle },
  { id: 'parents_corner', name: '成长园地', note: 'Growth Hub', icon: Sprout },
] as const

/** The other entries. Menus open only ids that are listed in `navigation/features.ts`: add new ones there, too. */
export const MENU_GROUPS = [
  {
    title: '娱乐功能',
    entries: [
      { id: 'tarot', name: '塔罗抽卡', icon: '🎴' },
      { id: 'shuaibei', name: '摔杯请卦', icon: '🏵️' },
      { id: 'daily_card', name: '每日集卡', icon: '✨' },
    ],
  },
  {
    title: '常用工具',
    entries: [
      { id: 'tasks', name: '日程清单', icon: '📝' },
      { id: 'finance', name: '财务管理', icon: '💰' },
      { id: 'reading', name: '本地阅读', icon: '📚' },
      { id: 'ssh_terminal', name: 'SSH终端', icon: '🖥️' },
      { id: 'password', name: '密码保管箱', icon: '🔐' },
      { id: 'two_factor', name: '2FA验证器', icon: '🛡️' },
    ],
  },
  {
    title: '系统设置',
    entries: [
      { id: 'settings', name: '模型设置', icon: '⚙️' },
      { id: 'ai_test', name: 'AI测试', icon: '🧪' },
    ],
  },
] as const
