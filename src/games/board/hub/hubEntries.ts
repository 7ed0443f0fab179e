import {
  BadgePercent,
  Blocks,
  Bug,
  CircleDot,
  Crown,
  Fish,
  Grid3x3,
  ListTree,
  type LucideIcon,
  Package,
  Plane,
  TrendingDown,
  Worm,
} from 'lucide-react'
import type { TileGradient } from '@/ui/FeatureCard'

type HubEntry = {
  id: string
  title: string
  description: string
  icon: LucideIcon
  gradient: TileGradient
}

export const FEATURED_COUNT = 4

/** Each `id` is a key of `TRENDS_GAMES`. The hub shows the first `FEATURED_COUNT` of them until it is expanded. */
export const HUB_GAMES: readonly HubEntry[] = [
  {
    id: 'aircraft_battle',
    title: '飞机大战',
    description: '竖屏空战射击，支持滑动与方向键操控，收集金币与炸弹冲击高分',
    icon: Plane,
    gradient: 'day',
  },
  {
    id: 'cyber_cricket',
    title: '赛博蛐蛐',
    description: '硬核改装与代码对抗，重铸电子促织荣光',
    icon: Bug,
    gradient: 'heart',
  },
  {
    id: 'chess',
    title: 'AI象棋对战',
    description: '中国象棋与国际象棋AI对战，多种难度可选，智能评估与推荐',
    icon: Crown,
    gradient: 'fate',
  },
  {
    id: 'gomoku',
    title: '五子棋对战',
    description: '经典五子棋AI对战，三个难度等级，积分成就系统',
    icon: CircleDot,
    gradient: 'body',
  },
  {
    id: 'sudoku',
    title: '数独挑战',
    description: '经典数字逻辑游戏，三个难度等级，段位系统追踪进步',
    icon: Grid3x3,
    gradient: 'mind',
  },
  {
    id: 'fishing',
    title: '钓鱼游戏',
    description: '休闲垂钓体验，多种鱼类收集，放松心情的好选择',
    icon: Fish,
    gradient: 'day',
  },
  {
    id: 'snake',
    title: '贪吃蛇',
    description: '经典复古游戏，控制小蛇吃食物成长，考验反应力',
    icon: Worm,
    gradient: 'body',
  },
  {
    id: 'game2048',
    title: '2048数字',
    description: '数字合成游戏，滑动方块合并相同数字，目标达到2048',
    icon: Blocks,
    gradient: 'fate',
  },
]

/** Each `id` is that of an overlay. */
export const HUB_TOOLS = [
  {
    id: 'SteamPriceTool',
    title: 'Steam比价工具',
    description: 'Steam游戏比价助手，支持多区价格对比、游戏库同步和历史最低价查询',
    icon: BadgePercent,
    gradient: 'day',
  },
  {
    id: 'GameHistoricalLow',
    title: '游戏史低记录',
    description: '记录游戏史低价格、折扣轨迹与版本信息，支持CSV导入',
    icon: TrendingDown,
    gradient: 'day',
  },
  {
    id: 'SteamLibraryInventory',
    title: 'Steam游戏库存',
    description: '展示已同步的Steam游戏库存，支持筛选、排序和地区价格查看',
    icon: Package,
    gradient: 'day',
  },
  {
    id: 'SteamVendorClassification',
    title: '供应商游戏分类',
    description: '按供应商抓取 SteamSpy 游戏清单，自动统计分类并支持导出 CSV',
    icon: ListTree,
    gradient: 'day',
  },
] as const satisfies readonly HubEntry[]
