import { Flower2, Gamepad2, HeartPulse, House, type LucideIcon, UserRound } from 'lucide-react'
import type { Tab } from '../navigation/navigation'

type TabInfo = {
  tab: Tab
  label: string
  accent: string
  icon: LucideIcon
  /** The tab replaces the header of the app. */
  hasOwnHeader?: boolean
}

export const TABS: readonly TabInfo[] = [
  { tab: 'HOME', label: '首页', accent: 'home', icon: House },
  { tab: 'HEALTH', label: '健康', accent: 'health', icon: HeartPulse },
  { tab: 'TRENDS', label: '休闲', accent: 'leisure', icon: Gamepad2, hasOwnHeader: true },
  { tab: 'HEALING', label: '疗愈', accent: 'healing', icon: Flower2 },
  { tab: 'MORE', label: '用户', accent: 'user', icon: UserRound, hasOwnHeader: true },
]

type BottomNavProps = { activeTab: Tab; setActiveTab: (tab: Tab) => void; className?: string }

export const BottomNav = ({ activeTab, setActiveTab, className = '' }: BottomNavProps) => (
  <nav className={`nav ${className}`} aria-label="主导航">
    {TABS.map(({ tab, label, icon: Icon }) => (
      <button
        key={tab}
        type="button"
        aria-current={tab === activeTab ? 'page' : undefined}
        onClick={() => setActiveTab(tab)}
      >
        <Icon />
        {label}
      </button>
    ))}
  </nav>
)
