import { type Topic, TopicCard } from '@/ui/TopicCard'
import type { MayaBirth } from './birthReading'
import { getSealRelations } from './mayaCalendar'
import type { MayaDay } from './mayaDay'
import type { MayaFocus } from './mayaInformation'
import { createSealGradient, type SealGradient } from './seals'

export const MAYA_TABS = [
  { id: 'today', label: '今日能量' },
  { id: 'birth', label: '出生图' },
  { id: 'totem', label: '图腾网络' },
  { id: 'ai', label: 'AI解析' },
] as const
export type MayaTab = (typeof MAYA_TABS)[number]['id']

const FOCUS_WORDS: Readonly<Record<MayaFocus, string>> = { all: '综合', today: '今日', birth: '出生图', totem: '图腾' }

type MayaPage = {
  tab: MayaTab
  name: string
  birthday: string
  focus: MayaFocus
  day: MayaDay
  birth: MayaBirth
}

function getMayaHeader({ tab, name, birthday, focus, day, birth }: MayaPage): Topic & { gradient: SealGradient } {
  const { gradient, icon } = birth.seal
  const { guide, support, challenge } = getSealRelations(birth.sealIndex)
  switch (tab) {
    case 'today':
      return {
        gradient: day.seal.gradient,
        icon: day.seal.icon,
        badge: `KIN ${day.kin}${day.isPortal ? ' · 门户日' : ''}`,
        title: '玛雅能量',
        subtitle: `${day.fullName} · 今日节奏指引`,
        chips: { 能量: `${day.score}/100`, 调性: day.tone, 图腾: day.seal.name },
      }
    case 'birth':
      return {
        gradient,
        icon,
        badge: `出生 KIN ${birth.kin}`,
        title: `${name}的玛雅出生图`,
        subtitle: `${birth.fullName} · 生命能量密码`,
        chips: { 生日: birthday || '未设置', 调性: birth.tone, 图腾: birth.seal.name },
      }
    case 'totem':
      return {
        gradient,
        icon,
        badge: `主图腾 ${birth.seal.name}`,
        title: '图腾能量网络',
        subtitle: `${birth.fullName} · 指引/支持/挑战/推动`,
        chips: { 指引: guide.name, 支持: support.name, 挑战: challenge.name },
      }
    case 'ai':
      return {
        gradient: createSealGradient('indigo', 'purple', 'pink'),
        icon: '✨',
        badge: 'AI 智慧解读',
        title: '把能量读成行动',
        subtitle: '综合今日能量 × 出生图 × 图腾网络',
        chips: { 今日: `KIN ${day.kin}`, 出生: `KIN ${birth.kin}`, 焦点: FOCUS_WORDS[focus] },
      }
  }
}

/** The title card of the selected tab, in the colours of its seal. */
export function MayaHeader(page: MayaPage) {
  const { gradient, ...topic } = getMayaHeader(page)
  return <TopicCard {...topic} {...getSealBackground(gradient, '73')} />
}

/** A seal's gradient as a background. `alpha` is the strength of the colours, in hexadecimal; large areas need less. */
export function getSealBackground(gradient: SealGradient, alpha = 'ff') {
  const colours = gradient.map((colour) => colour + alpha)
  return { background: `linear-gradient(135deg, ${colours.join(', ')}), var(--color-surface)` }
}
