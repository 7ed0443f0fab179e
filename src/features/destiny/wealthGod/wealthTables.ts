import type { FiveElement } from '@/utils/calendar/elements'

type WealthDirection = {
  dir: string
  /** Degrees clockwise from north. */
  compass: number
  gua: string
  desc: string
  element: FiveElement
}

/** The direction of wealth for each branch of the life palace. */
export const BRANCH_WEALTH_DIRECTIONS: Readonly<Record<string, WealthDirection>> = {
  子: { dir: '北方', compass: 0, gua: '坎位', desc: '坎为水，主智慧与流通，适合处理金融与合同', element: '水' },
  丑: { dir: '东北', compass: 45, gua: '艮位', desc: '艮为山，主稳重与积累，适合长线储蓄', element: '土' },
  寅: { dir: '东方', compass: 90, gua: '震位', desc: '震为雷，主开创与行动，利于谈新合作', element: '木' },
  卯: { dir: '东方', compass: 90, gua: '震位', desc: '震为雷，主生长与名声，利于推广手艺', element: '木' },
  辰: { dir: '东南', compass: 135, gua: '巽位', desc: '巽为风，主渗透与人脉，利于洽谈生意', element: '木' },
  巳: { dir: '东南', compass: 135, gua: '巽位', desc: '巽为风，主传播与应变，利于经营口碑', element: '火' },
  午: { dir: '南方', compass: 180, gua: '离位', desc: '离为火，主名声与光明，贵人财助', element: '火' },
  未: { dir: '西南', compass: 225, gua: '坤位', desc: '坤为地，主包容与承载，适合打理家产', element: '土' },
  申: { dir: '西方', compass: 270, gua: '兌位', desc: '兑为泽，主言谈与喜悦，利于商议价钱', element: '金' },
  酉: { dir: '西方', compass: 270, gua: '兌位', desc: '兑为泽，主精细与交换，适合核对账目', element: '金' },
  戌: { dir: '西北', compass: 315, gua: '乾位', desc: '乾为天，主决断与远见，适合拟定预算', element: '金' },
  亥: { dir: '北方', compass: 0, gua: '坎位', desc: '坎为水，主蓄养与谋划，适合留足备用金', element: '水' },
}

/** The double-hour and its clock hours, separated by a space, at which `WealthOutlook` splits them. */
export const ELEMENT_WEALTH_HOURS: Readonly<Record<FiveElement, string>> = {
  金: '申时 (15-17时)',
  木: '卯时 (5-7时)',
  水: '子时 (23-1时)',
  火: '午时 (11-13时)',
  土: '辰时 (7-9时)',
}

export const BRANCH_WEALTH_SCORES: Readonly<Record<string, number>> = {
  子: 88,
  丑: 82,
  寅: 90,
  卯: 87,
  辰: 85,
  巳: 83,
  午: 91,
  未: 80,
  申: 86,
  酉: 84,
  戌: 89,
  亥: 85,
}

export const WEALTH_CAUTIONS = [
  {
    title: '避免阴暗破财方',
    desc: '钱包、票据和存钱的抽屉别放在潮湿昏暗的角落，常清理、勤通风，用时也好找。',
  },
  { title: '谨慎合伙之道', desc: '合作求财需明确权责，避免口头承诺，务必签订正规协议，保护自身权益。' },
  { title: '节制冲动消费', desc: '看中的东西先记进清单，隔一夜再决定；大额开支先对照本月预算，不够就缓一缓。' },
  { title: '财不露白原则', desc: '收入和存款不在人前细说，付款截图也不外发；有陌生人荐股或借钱，先核实再说。' },
]
