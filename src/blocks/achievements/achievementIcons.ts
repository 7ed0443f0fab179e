import {
  CircleDollarSign,
  CirclePlay,
  Flame,
  Gauge,
  Gem,
  Gift,
  Heart,
  Images,
  Lock,
  type LucideIcon,
  Medal,
  Palette,
  PartyPopper,
  Rocket,
  Sparkles,
  Star,
  Sun,
  Users,
} from 'lucide-react'
import type { RewardType } from '@/services/games/achievements'

/** Icons by the names that the achievement catalogue uses. */
const ICONS: Record<string, LucideIcon> = {
  wb_sunny: Sun,
  favorite: Heart,
  local_fire_department: Flame,
  military_tech: Medal,
  speed: Gauge,
  star: Star,
  diamond: Gem,
  palette: Palette,
  celebration: PartyPopper,
  people: Users,
  play_circle: CirclePlay,
  rocket_launch: Rocket,
  collections: Images,
  auto_awesome: Sparkles,
  lock: Lock,
}
const REWARD_ICONS: Partial<Record<RewardType, LucideIcon>> = { coins: CircleDollarSign, gems: Gem, xp: Star }

export const getAchievementIcon = (name: string): LucideIcon => ICONS[name] ?? Star
export const getRewardIcon = (type: RewardType): LucideIcon => REWARD_ICONS[type] ?? Gift
