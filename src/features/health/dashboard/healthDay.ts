/** Texts and layout of the health tab, by day, age and constitution. */

import type { HealthActionPlan } from '@/services/wellness/actionPlan'
import { getAgeStagePlan } from '@/services/wellness/ageStagePlans'
import { type ConstitutionId, normalizeConstitutionId } from '@/services/wellness/constitutions'
import { getLunarMonthDay } from '@/utils/calendar/dayEvents'
import { getLastSolarTerm, getSeason, type Season } from '@/utils/calendar/solarTerms'

export function readHealthDay(date: Date) {
  const solarTerm = getLastSolarTerm(date).name
  const { month, day } = getLunarMonthDay(date)
  const fullText = [solarTerm, month + day].filter(Boolean).join('·')
  return { solarTerm, season: getSeason(date), fullText }
}

const SEASON_REGIMEN_WORDS: Readonly<Record<Season, readonly [string, string]>> = {
  春: ['生发', '舒展'],
  夏: ['清热', '养心'],
  秋: ['润燥', '收敛'],
  冬: ['温阳', '藏精'],
}

const CONSTITUTION_REGIMEN_WORDS: Readonly<Record<ConstitutionId, string>> = {
  qixu: '补气',
  yangxu: '温阳',
  yinxu: '滋阴',
  tanshi: '祛湿',
  shire: '清热',
  xueyu: '活血',
  qiyu: '疏肝',
  tebing: '固表',
  pinghe: '调和',
}

const SOLAR_TERM_REGIMEN_PHRASES: Readonly<Record<string, string>> = {
  立春: '阳气初生',
  雨水: '润泽养肝',
  惊蛰: '万物复苏',
  春分: '阴阳平衡',
  清明: '清新明目',
  谷雨: '雨生百谷',
  立夏: '夏气始立',
  小满: '麦粒渐满',
  芒种: '播种希望',
  夏至: '阳极阴生',
  小暑: '暑热渐起',
  大暑: '清热防暑',
  立秋: '秋高气爽',
  处暑: '暑去凉来',
  白露: '露水凝白',
  秋分: '昼夜平分',
  寒露: '寒意渐浓',
  霜降: '霜染红叶',
  立冬: '冬藏养精',
  小雪: '雪意初现',
  大雪: '银装素裹',
  冬至: '阴极阳生',
  小寒: '寒气袭人',
  大寒: '寒极春生',
}

/** One word for the constitution and one for the solar term. A word for the season replaces that of an unknown one. */
export function buildSeasonalRegimenWords(season: Season, solarTerm: string, bodyType?: string): [string, string] {
  const [first, second] = SEASON_REGIMEN_WORDS[season]
  // An unknown text is returned as it is, so the cast is right only if `isKnown`.
  const constitution = normalizeConstitutionId(bodyType) as ConstitutionId
  const isKnown = Object.hasOwn(CONSTITUTION_REGIMEN_WORDS, constitution)
  return [isKnown ? CONSTITUTION_REGIMEN_WORDS[constitution] : first, SOLAR_TERM_REGIMEN_PHRASES[solarTerm] ?? second]
}

const PREVENTION_BANDS = {
  young: {
    label: '青年预防',
    advice: '关注电子产品带来的颈椎、眼部压力，预防慢性疲劳，建立科学的运动与坐姿习惯。',
    risks: '颈椎、眼部、疲劳',
    means: '坐姿矫正、规律作息',
  },
  middleAged: {
    label: '中坚管控',
    advice: '步入代谢风险期。建议重点监测血压、血糖及肝脂指标，警惕颈腰椎退行性变及痛风风险。',
    risks: '三高、脂肪肝、脊柱',
    means: '定期体检、饮食管控',
  },
  old: {
    label: '长青管理',
    advice: '心脑血管与退行性疾病进入高发期。应坚持血管健康管理、骨密度监测，预防跌倒并维持认知活力。',
    risks: '心脑血管、骨松、认知',
    means: '规律用药、功能训练',
  },
}

export function getPreventionBand(age: number) {
  const isUnknown = !age
  if (isUnknown || age >= 50) return PREVENTION_BANDS.old
  return age < 30 ? PREVENTION_BANDS.young : PREVENTION_BANDS.middleAged
}

const PREVIEWED_ACTIONS = 3

/** The first tasks of the user's plan, or of their stage of life if it has none. `more` counts the others. */
export function previewActions(plan: HealthActionPlan | null, age: number) {
  const planned = plan?.tasks.map(({ id, title, subtitle }) => ({ id, title, desc: subtitle || '点击查看任务详情' }))
  const actions = planned?.length ? planned : getAgeStagePlan(age).actions
  return { shown: actions.slice(0, PREVIEWED_ACTIONS), more: Math.max(0, actions.length - PREVIEWED_ACTIONS) }
}

const DEFAULT_GAP_PX = 24

function scaleGapByAge(age: number) {
  if (age < 25) return 0.9
  return age > 45 ? 1.2 : 1
}

function scaleGapByFortune(score: number) {
  if (score < 60) return 0.85
  return score > 80 ? 1.1 : 1
}

/** Pixels between the sections of the tab. */
export const getSectionGap = ({ age, fortuneScore }: { age: number; fortuneScore: number }): number =>
  Math.round(DEFAULT_GAP_PX * scaleGapByAge(age) * scaleGapByFortune(fortuneScore))
