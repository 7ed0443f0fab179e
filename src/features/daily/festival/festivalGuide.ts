import type { DayEvent } from '@/utils/calendar/dayEvents'
import { FESTIVAL_GUIDES, type GuideRow, type GuideSection } from './festivalGuides'
import { SOLAR_TERM_GUIDES } from './solarTermGuides'
import { getFestivalWellness, getTermWellness, type Wellness } from './wellness'

export type FestivalGuide = DayEvent & GuideRow & Wellness

/** For festivals that are missing from `FESTIVAL_GUIDES`. */
const DEFAULT_SECTIONS: readonly GuideSection[] = [
  { title: '习俗与主题', items: ['不必讲究形式，记得今天是什么日子就好。', '给这一天起一个属于你的小仪式。'] },
  { title: '过节习惯', items: ['空出半小时，只做一件让自己高兴的事。', '给一个很久没联系的人发条消息。'] },
  { title: '养生提示', items: ['饭吃七分饱，饭后走一走。', '甜食和酒都浅尝。', '今晚比平时早睡半小时。'] },
]

export function buildFestivalGuide(event: DayEvent): FestivalGuide {
  const { name, isSolarTerm } = event
  const wellness = isSolarTerm ? getTermWellness(name) : getFestivalWellness(name)
  const row = isSolarTerm ? SOLAR_TERM_GUIDES[name] : FESTIVAL_GUIDES[name]
  return {
    subtitle: isSolarTerm ? '顺时而养 · 取法自然' : '一时一节 · 各有其义',
    description: '这一日的主题，适合用更柔软的方式把生活过稳、过清楚。',
    ...row,
    ...wellness,
    sections: row ? listSections(row) : DEFAULT_SECTIONS,
    ...event,
  }
}

const listSections = ({ origin, customs = [], sections }: GuideRow): GuideSection[] => [
  ...(origin ? [{ title: '节日渊源', items: [origin] }] : []),
  ...(customs.length > 0 ? [{ title: '传统习俗', items: customs }] : []),
  ...sections,
]
