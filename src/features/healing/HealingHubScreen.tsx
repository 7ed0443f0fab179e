import { ChevronRight, Compass, Gem, Headphones, Lightbulb, Moon, Orbit, PawPrint, Trees, Waves } from 'lucide-react'
import type { UserProfile } from '@/services/profile/userProfile'
import type { OpenOverlay } from '@/services/windowEvents'
import { Button } from '@/ui/buttons'
import { FeatureCard } from '@/ui/FeatureCard'
import { SectionHead } from '@/ui/PageFrame'
import { Panel } from '@/ui/Panel'
import { DailyFlowerCard } from './flowers/DailyFlowerCard'
import { DailyWordCard } from './hub/DailyWordCard'
import { GoodLuckSign } from './hub/GoodLuckSign'

type HealingHubScreenProps = { profile: UserProfile; onOpenOverlay: OpenOverlay }

/** The healing tab: a word to breathe to, the tree hollow chat, the flower of the day, and links to other features. */
export const HealingHubScreen = ({ profile, onOpenOverlay: open }: HealingHubScreenProps) => (
  <main className="grid gap-section px-gutter pt-5 pb-section *:min-w-0">
    <header>
      <h1 className="page-title">心灵疗愈</h1>
      <p className="page-sub">Soul Healing & Mental Peace</p>
    </header>
    <DailyWordCard profile={profile} />
    <TreeHollowCard onOpen={() => open('tree_hollow')} />
    <DailyFlowerCard profile={profile} onOpen={() => open('flower_healing')} />
    <section>
      <SectionHead title="Instant Healing" />
      <div className={CARD_GRID}>
        <GoodLuckSign />
        <div>
          <FeatureCard
            title="拿幸智慧"
            description="理性拆局 · 一步破局"
            icon={Lightbulb}
            gradient="mind"
            onClick={() => open('lucky_wisdom')}
          />
        </div>
      </div>
    </section>
    <section>
      <SectionHead title="Deep Exploration" />
      <div className={CARD_GRID}>
        {EXPLORATIONS.map(({ id, ...card }) => (
          <div key={id}>
            <FeatureCard {...card} onClick={() => open(id)} />
          </div>
        ))}
      </div>
    </section>
    <MeditationCard onOpen={(initialThemeId) => open('meditation_healing_page', { initialThemeId })} />
  </main>
)

/** No border above the first row, as its heading has a line. With large text, that row has only one card. */
const CARD_GRID = 'facts-grid [&>:nth-child(-n+2)]:border-t-0 large-text:[&>:nth-child(2)]:border-t'

const EXPLORATIONS = [
  { id: 'divination', title: '卦象探索', description: '观象明理，预知机锋', icon: Compass, gradient: 'fate' },
  { id: 'chakra_status', title: '脉轮能量', description: '平衡身心，能量对冲', icon: Orbit, gradient: 'mind' },
  { id: 'crystal_healing_page', title: '水晶疗愈', description: '矿物振频，磁场净化', icon: Gem, gradient: 'day' },
  { id: 'totem_guardian', title: '图腾守护', description: '力量动物，植物图腾', icon: PawPrint, gradient: 'body' },
] as const

const TreeHollowCard = ({ onOpen }: { onOpen: () => void }) => (
  <Panel as="button" className="text-left" onClick={onOpen}>
    <span className="block text-faint text-micro">Soul Container</span>
    <span className="mt-1 flex flex-wrap items-center justify-between gap-x-4">
      <span className="font-display font-semibold text-title">心灵树洞</span>
      <span className="flex items-center gap-1 text-small">
        去倾诉 <ChevronRight size={16} className="text-faint" />
      </span>
    </span>
    <span className="mt-3 block text-small text-soft leading-relaxed">
      有什么心事，就对我小声说吧。在这里，没有评价，只有晚归的晚风和懂你的树。
    </span>
  </Panel>
)

const QUICK_STARTS = [
  { id: 'local-ocean', label: '模拟海浪', icon: Waves },
  { id: 'local-ambient1', label: '宁静时光', icon: Trees },
  { id: 'local-yoga', label: '深度助眠', icon: Moon },
] as const

type MeditationCardProps = { onOpen: (initialThemeId?: (typeof QUICK_STARTS)[number]['id']) => void }

/** The click area of 开启冥想 covers the whole card, except the quick-start buttons, which are above it. */
const MeditationCard = ({ onOpen }: MeditationCardProps) => (
  <Panel as="section" className="relative">
    <p className="text-faint text-micro">Silent Space</p>
    <div className="flex flex-wrap items-center justify-between gap-x-4">
      <h2 className="font-display font-semibold text-title">静心空间</h2>
      <Button kind="link" icon={Headphones} className="after:absolute after:inset-0" onClick={() => onOpen()}>
        开启冥想
      </Button>
    </div>
    <div className="mt-3 grid grid-cols-3 gap-2 large-text:grid-cols-1">
      {QUICK_STARTS.map(({ id, label, icon: Icon }) => (
        <button
          key={id}
          type="button"
          className="choice relative flex-col gap-1.5 px-0 py-3"
          onClick={() => onOpen(id)}
        >
          <Icon size={18} />
          {label}
        </button>
      ))}
    </div>
  </Panel>
)
