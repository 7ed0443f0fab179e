import type { ChakraId } from '@/services/profile/userProfile'

type ChakraResonance = {
  element: string
  oils: string
  /** Possible cause of a blockage. */
  reason: string
  /** Physical signs of a blockage. */
  body: string
  meditation: string
}

export const CHAKRA_RESONANCE_PROFILES: Readonly<Record<ChakraId, ChakraResonance>> = {
  crown: {
    element: '光元素',
    oils: '乳香 + 檀香',
    reason: '思虑过多/找不到意义',
    body: '头顶发沉、睡得浅',
    meditation: '顶轮静心冥想',
  },
  thirdEye: {
    element: '光元素',
    oils: '迷迭香 + 快乐鼠尾草',
    reason: '用脑过度/信息太杂/不敢信直觉',
    body: '眉间发紧、眼睛酸胀',
    meditation: '眉心洞察冥想',
  },
  throat: {
    element: '风元素',
    oils: '尤加利 + 薄荷',
    reason: '有话不敢说/害怕被否定',
    body: '喉咙发紧、肩颈僵硬',
    meditation: '喉轮释放冥想',
  },
  heart: {
    element: '风元素',
    oils: '玫瑰 + 佛手柑',
    reason: '回避社交/压抑感受',
    body: '胸口发闷、呼吸浅短',
    meditation: '心轮慈悲冥想',
  },
  solar: {
    element: '火元素',
    oils: '生姜 + 柠檬',
    reason: '自我怀疑/事事都想掌控',
    body: '胃部发胀、腰腹无力',
    meditation: '太阳轮激活冥想',
  },
  sacral: {
    element: '水元素',
    oils: '依兰 + 甜橙',
    reason: '情绪积压/久未放松玩乐',
    body: '小腹发凉、髋部僵硬',
    meditation: '生殖轮流动冥想',
  },
  root: {
    element: '土元素',
    oils: '岩兰草 + 广藿香',
    reason: '安全感缺乏/焦虑不安',
    body: '下背紧绷、双腿沉重',
    meditation: '海底轮接地冥想',
  },
}

/** Includes slight blockages. */
export const isBlocked = (score: number) => score <= -20

/** Uses other words and limits than `getChakraStateLabel`. */
export function getChakraFlowLabel(score: number) {
  if (score <= -70) return '明显阻塞'
  if (score <= -40) return '中度阻塞'
  if (isBlocked(score)) return '轻微阻塞'
  if (score >= 70) return '明显亢奋'
  return score >= 40 ? '轻微亢奋' : '稳定流动'
}
