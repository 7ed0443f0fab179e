import { LunarCalendar } from '@/utils/calendar/lunarCalendar'
import { getMonthHexagram } from '@/utils/calendar/monthHexagram'
import { type CalendarDay, toCalendarDay } from '@/utils/days'

/** The hexagram of a lunar month (辟卦), with traditional advice for that month. */
export type SovereignHexagram = {
  id: string
  name: string
  month: string
  solarTerms: readonly string[]
  rhythm: string
  organ: string
  healthPoint: string
  diet: { principle: string; recommend: readonly string[]; avoid: readonly string[] }
  exercises: readonly [Exercise, Exercise]
  color: string
}
type Exercise = { name: string; duration: string }

/** Begins with 子月, the eleventh lunar month. The current hexagram and the lines are found by this order. */
export const SOVEREIGN_HEXAGRAMS: readonly SovereignHexagram[] = [
  {
    id: 'zi',
    name: '复',
    month: '子月（十一月）',
    solarTerms: ['冬至', '小寒'],
    rhythm: '阳始生（息卦始）',
    organ: '肾',
    healthPoint: '早睡晚起，护肾阳（命门火）',
    diet: {
      principle: '增苦减咸（养肾心）',
      recommend: ['羊肉', '黑豆', '桂圆', '黑芝麻', '苦菊'],
      avoid: ['生冷', '过咸食物'],
    },
    exercises: [
      { name: '灵剑子补肾势', duration: '14次/侧' },
      { name: '八段锦「两手攀足固肾腰」', duration: '6-8次' },
    ],
    color: '#3b82f6',
  },
  {
    id: 'chou',
    name: '临',
    month: '丑月（十二月）',
    solarTerms: ['大寒', '立春'],
    rhythm: '阳渐长',
    organ: '脾',
    healthPoint: '温养中焦，防寒邪',
    diet: {
      principle: '减酸增甘（养脾胃）',
      recommend: ['糯米', '南瓜', '山药', '红枣', '生姜'],
      avoid: ['油腻', '辛辣食物'],
    },
    exercises: [
      { name: '灵剑子补脾势', duration: '14次/侧' },
      { name: '八段锦「调理脾胃须单举」', duration: '6-8次/侧' },
    ],
    color: '#60a5fa',
  },
  {
    id: 'yin',
    name: '泰',
    month: '寅月（正月）',
    solarTerms: ['雨水', '惊蛰'],
    rhythm: '阴阳和',
    organ: '肝',
    healthPoint: '适度升发，疏肝理气',
    diet: {
      principle: '减酸增辛（养肝胆）',
      recommend: ['韭菜', '洋葱', '香菜', '枸杞', '菊花'],
      avoid: ['生冷', '酸味过重食物'],
    },
    exercises: [
      { name: '灵剑子补肝势', duration: '14次/侧' },
      { name: '八段锦「两手托天理三焦」', duration: '6-8次' },
    ],
    color: '#10b981',
  },
  {
    id: 'mao',
    name: '大壮',
    month: '卯月（二月）',
    solarTerms: ['春分', '清明'],
    rhythm: '阳壮盛',
    organ: '肝',
    healthPoint: '夜卧早起，多户外',
    diet: {
      principle: '增辛助阳',
      recommend: ['春韭', '香椿', '豆芽', '芹菜', '荠菜'],
      avoid: ['酸味过重', '油腻'],
    },
    exercises: [
      { name: '八段锦「左右开弓似射雕」', duration: '6-8次/侧' },
      { name: '户外踏青', duration: '30分钟' },
    ],
    color: '#34d399',
  },
  {
    id: 'chen',
    name: '夬',
    month: '辰月（三月）',
    solarTerms: ['谷雨', '立夏'],
    rhythm: '阳将满',
    organ: '心',
    healthPoint: '清心降火，忌燥热',
    diet: {
      principle: '清淡养心',
      recommend: ['苦瓜', '莲子', '百合', '绿豆', '芹菜'],
      avoid: ['燥热', '辛辣'],
    },
    exercises: [
      { name: '静坐养心', duration: '15分钟' },
      { name: '八段锦「摇头摆尾去心火」', duration: '6-8次' },
    ],
    color: '#fbbf24',
  },
  {
    id: 'si',
    name: '乾',
    month: '巳月（四月）',
    solarTerms: ['小满', '芒种'],
    rhythm: '纯阳极盛',
    organ: '心',
    healthPoint: '劳逸结合，防中暑',
    diet: {
      principle: '清心解暑',
      recommend: ['西瓜', '黄瓜', '苦瓜', '绿豆', '莲子'],
      avoid: ['过咸', '油腻'],
    },
    exercises: [
      { name: '午时静坐', duration: '20分钟' },
      { name: '八段锦「五劳七伤往后瞧」', duration: '6-8次' },
    ],
    color: '#f59e0b',
  },
  {
    id: 'wu',
    name: '姤',
    month: '午月（五月）',
    solarTerms: ['夏至', '小暑'],
    rhythm: '阴始萌（消卦始）',
    organ: '心',
    healthPoint: '清心养神，护心阴',
    diet: {
      principle: '增酸减苦',
      recommend: ['乌梅', '山楂', '柠檬', '西瓜', '草莓'],
      avoid: ['过苦', '寒凉过度'],
    },
    exercises: [
      { name: '小周天降阴', duration: '15分钟' },
      { name: '静坐调息', duration: '20分钟' },
    ],
    color: '#ef4444',
  },
  {
    id: 'wei',
    name: '遁',
    month: '未月（六月）',
    solarTerms: ['大暑', '立秋'],
    rhythm: '阴渐长',
    organ: '脾',
    healthPoint: '健脾祛湿，防贪凉',
    diet: {
      principle: '健脾祛湿',
      recommend: ['薏米', '红豆', '冬瓜', '扁豆', '荷叶'],
      avoid: ['冷饮', '生冷瓜果'],
    },
    exercises: [
      { name: '八段锦「调理脾胃须单举」', duration: '6-8次/侧' },
      { name: '揉腹', duration: '36圈' },
    ],
    color: '#f97316',
  },
  {
    id: 'shen',
    name: '否',
    month: '申月（七月）',
    solarTerms: ['处暑', '白露'],
    rhythm: '阴阳离',
    organ: '肺',
    healthPoint: '收敛神气，减辛增酸',
    diet: {
      principle: '减辛增酸（养肺）',
      recommend: ['梨', '百合', '银耳', '莲藕', '山药'],
      avoid: ['辛辣', '燥热'],
    },
    exercises: [
      { name: '八段锦「调理脾胃须单举」', duration: '6-8次/侧' },
      { name: '呼吸吐纳', duration: '15分钟' },
    ],
    color: '#06b6d4',
  },
  {
    id: 'you',
    name: '观',
    month: '酉月（八月）',
    solarTerms: ['秋分', '寒露'],
    rhythm: '阴势显',
    organ: '肺',
    healthPoint: '润肺养阴，早睡早起',
    diet: {
      principle: '润肺养阴',
      recommend: ['雪梨', '白萝卜', '蜂蜜', '杏仁', '银耳'],
      avoid: ['辛辣', '油炸'],
    },
    exercises: [
      { name: '八段锦「左右开弓似射雕」', duration: '6-8次/侧' },
      { name: '深呼吸', duration: '10分钟' },
    ],
    color: '#22d3ee',
  },
  {
    id: 'xu',
    name: '剥',
    month: '戌月（九月）',
    solarTerms: ['霜降', '立冬'],
    rhythm: '阳将尽',
    organ: '脾肾',
    healthPoint: '温补脾肾，藏精御寒',
    diet: {
      principle: '温补收藏',
      recommend: ['山药', '栗子', '核桃', '羊肉', '红枣'],
      avoid: ['寒凉', '生冷'],
    },
    exercises: [
      { name: '八段锦「两手攀足固肾腰」', duration: '6-8次' },
      { name: '泡脚', duration: '20分钟' },
    ],
    color: '#8b5cf6',
  },
  {
    id: 'hai',
    name: '坤',
    month: '亥月（十月）',
    solarTerms: ['小雪', '大雪'],
    rhythm: '纯阴极盛',
    organ: '肾',
    healthPoint: '深居简出，养精蓄锐',
    diet: {
      principle: '补肾藏精',
      recommend: ['黑豆', '黑芝麻', '核桃', '羊肉', '枸杞'],
      avoid: ['生冷', '过咸'],
    },
    exercises: [
      { name: '静坐', duration: '30分钟' },
      { name: '早睡晚起', duration: '21:00-7:00' },
    ],
    color: '#6366f1',
  },
]

/** `gongs` (宫) are a season's hexagrams, in the order of their months. 复 belongs to both winter and spring. */
export const SEASON_HEXAGRAM_GROUPS = [
  { season: '春', gongs: ['复', '临', '泰', '大壮'], principle: '疏肝升阳，温养中焦，防倒春寒' },
  { season: '夏', gongs: ['夬', '乾', '姤', '遁'], principle: '清心养神，健脾祛湿，忌贪凉' },
  { season: '秋', gongs: ['否', '观', '剥'], principle: '润肺养阴，收敛神气，减辛增酸' },
  { season: '冬', gongs: ['坤', '复'], principle: '温补脾肾，藏精御寒，少出汗' },
] as const

/** The table begins with the eleventh month. A leap month has the hexagram of the month that it repeats. */
export const getCurrentSovereignHexagram = (now = new Date()): SovereignHexagram =>
  SOVEREIGN_HEXAGRAMS[(getLunarMonth(toCalendarDay(now)) + 1) % 12]!

/** The number of the lunar month, from 1 to 12. */
function getLunarMonth({ year, month, day }: CalendarDay): number {
  try {
    return LunarCalendar.solarToLunar(year, month, day).lunarMonth
  } catch {
    // Years from 2050 on need the Chinese calendar of `Intl`. Browsers without it get the solar month.
    return month
  }
}

export const getSovereignLines = (hexagram: SovereignHexagram) =>
  getMonthHexagram(SOVEREIGN_HEXAGRAMS.indexOf(hexagram))
