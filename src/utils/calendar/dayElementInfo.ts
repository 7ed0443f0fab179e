import { hueLabel } from '../hues'
import type { FiveElement } from './elements'

export type ElementDayInfo = {
  name: FiveElement
  color: string
  bgColor: string
  luckyColors: readonly string[]
  luckyFoods: readonly string[]
  description: string
}

export const FIVE_ELEMENT_DAY_INFO: Readonly<Record<FiveElement, ElementDayInfo>> = {
  木: {
    name: '木',
    ...hueLabel('emerald'),
    luckyColors: ['青色', '绿色', '翠色', '浅蓝色'],
    luckyFoods: ['绿叶蔬菜', '猕猴桃', '柠檬', '绿茶'],
    description: '今日木气旺盛，象征生机与条理。适合进行创意工作、规划及开启新项目。',
  },
  火: {
    name: '火',
    ...hueLabel('rose'),
    luckyColors: ['红色', '紫色', '橙色', '粉色'],
    luckyFoods: ['番茄', '红豆', '枸杞', '辣椒'],
    description: '今日火气旺盛，象征热情与能量。适合社交活动、演讲及高强度运动。',
  },
  土: {
    name: '土',
    ...hueLabel('amber'),
    luckyColors: ['黄色', '咖啡色', '棕色', '米色'],
    luckyFoods: ['南瓜', '玉米', '土豆', '黄豆'],
    description: '今日土气旺盛，象征稳重与承载。适合复盘总结、财务规划及静心冥想。',
  },
  金: {
    name: '金',
    ...hueLabel('indigo'),
    luckyColors: ['白色', '银色', '金色', '珍珠白'],
    luckyFoods: ['白萝卜', '雪梨', '山药', '百合'],
    description: '今日金气旺盛，象征锐利与条理。适合决策执行、整理归档及断舍离。',
  },
  水: {
    name: '水',
    ...hueLabel('blue'),
    luckyColors: ['黑色', '深蓝色', '灰蓝色', '藏青'],
    luckyFoods: ['黑芝麻', '黑豆', '海带', '桑葚'],
    description: '今日水气旺盛，象征智慧与流动。适合深度思考、艺术创作及沟通交流。',
  },
}
