import { Chip } from '@/ui/measures'
import type { MayaBirth } from './birthReading'
import type { MayaDay } from './mayaDay'
import type { MayaFocus } from './mayaInformation'
import { blendHues, type SealGradient } from './seals'

export const MAYA_TABS = [
  { id: 'today', label: '今日能量' },
  { id: 'birth', label: '出生图' },
  { id: 'totem', label: '图腾网络' },
  { id: 'ai', label: 'AI解析' },
] as const
export type MayaTab = (typeof MAYA_TABS)[number]['id']

const FOCUS_WORDS: Readonly<Record<MayaFocus, string>> = { all: '综合', today: '今日', birth: '出生图', totem: '图腾' }

export type MayaPage = {
  tab: MayaTab
  name: string
  birthday: string
  focus: MayaFocus
  day: MayaDay
  birth: MayaBirth
}

type Header = {
  gradient: SealGradient
  badge: string
  icon: string
  title: string
  subtitle: string
  chips: Readonly<Record<string, string>>
}

function getMayaHeader({ tab, name, birthday, focus, day, birth }: MayaPage): Header {
  const { gradient, icon } = birth.seal
  const [guide, , challenge, support] = birth.network.map(({ seal }) => seal.name)
  switch (tab) {
    case 'today':
      return {
        ...day.seal,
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
        chips: { 指引: guide!, 支持: support!, 挑战: challenge! },
      }
    case 'ai':
      return {
        gradient: blendHues('indigo', 'purple', 'pink'),
        icon: '✨',
        badge: 'AI 智慧解读',
        title: '把能量读成行动',
        subtitle: '综合今日能量 × 出生图 × 图腾网络',
        chips: { 今日: `KIN ${day.kin}`, 出生: `KIN ${birth.kin}`, 焦点: FOCUS_WORDS[focus] },
      }
  }
}

/** What the chosen tab is about, over the colours of its seal. */
export function MayaHeader(page: MayaPage) {
  const { gradient, badge, icon, title, subtitle, chips } = getMayaHeader(page)
  return (
    <section className="mt-5 rounded-panel p-5" style={drawSeal(gradient, 45)}>
      <div className="flex items-start justify-between gap-4">
        <div className="min-w-0">
          <p className="nums text-label">{badge}</p>
          <h2 className="mt-3 break-words font-display font-semibold text-title">{title}</h2>
          <p className="mt-1 text-small">{subtitle}</p>
        </div>
        <span aria-hidden className="text-display">
          {icon}
        </span>
      </div>
      <p className="mt-5 flex flex-wrap gap-2">
        {Object.entries(chips).map(([label, value]) => (
          <Chip key={label} tint="paper">
            {label}: {value}
          </Chip>
        ))}
      </p>
    </section>
  )
}

/** A seal's colours as a ground for its icon or for paper-white words; a large area takes them dimmed. */
export function drawSeal(gradient: SealGradient, share = 100) {
  const colours = gradient.map((colour) => `color-mix(in srgb, ${colour} ${share}%, var(--color-surface))`)
  return { background: `linear-gradient(135deg, ${colours.join(', ')})` }
}
