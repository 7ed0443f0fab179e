import { Blend, Compass, Flame, Hourglass, type LucideIcon, Waves } from 'lucide-react'
import { MBTI_TYPES } from '@/services/catalogue/mbtiTypes'
import type { UserProfile } from '@/services/profile/userProfile'
import { BIG_FIVE_DIMENSIONS, BIG_FIVE_TRAIT_ORDER } from '../bigFive/bigFiveDimensions'
import { ENNEAGRAM_TYPES } from '../enneagram/enneagramTypes'
import { rankByScore } from '../scores'
import { TEMPERAMENT_TYPES } from '../temperament/temperamentTypes'

/** The result of a finished test, such as ENTJ, and the line below it, usually its name, such as 指挥官. */
export type Outcome = { value: string; note: string }

export type PsychologyTest = {
  /** With the suffix `_test` or `_result`, it is the id of a screen, such as `mbti_test`. */
  id: 'mental_age' | 'mbti' | 'temperament' | 'enneagram' | 'bigfive'
  label: string
  icon: LucideIcon
  title: string
  description: string
  /** Shown below "未测试". */
  invitation: string
  /** The labels of the links to the result and to the test. */
  links: readonly [report: string, start: string]
  /** Which part of the result is shown beside the title; by default its value. */
  chip?: keyof Outcome
  readOutcome: (profile: UserProfile) => Outcome | undefined
}

const LINKS = ['查看详细报告', '开始测试'] as const
/** Replaces the name of an unknown result. */
const FINISHED = '已完成'

/** Looks up only own keys: a restored profile may contain any text, even "constructor". */
const findIn = <Entry>(table: Readonly<Record<string, Entry>>, key: string) =>
  Object.hasOwn(table, key) ? table[key] : undefined

/** `undefined` if the text is blank, as the test is then unfinished. */
const toOutcome = (text: string | undefined, findName: (text: string) => string | undefined): Outcome | undefined => {
  const value = text?.trim()
  return value ? { value, note: findName(value) ?? FINISHED } : undefined
}

export const PSYCHOLOGY_TESTS: readonly PsychologyTest[] = [
  {
    id: 'mental_age',
    label: '心理年龄',
    icon: Hourglass,
    title: '心理年龄深度测评',
    description: '从心智活力、认知深度、行为成熟等 18 个维度，解析你的内心真实面貌。',
    invitation: '开始测试',
    links: ['查看详细画像', '开始深度测试'],
    readOutcome: ({ mentalAge }) => mentalAge && { value: `${mentalAge.age} 岁`, note: '查看画像' },
  },
  {
    id: 'mbti',
    label: 'MBTI',
    icon: Blend,
    title: 'MBTI 十六型人格',
    description: '基于荣格心理类型理论，解析你的性格偏好与职业潜能。',
    invitation: '人格偏好',
    links: LINKS,
    readOutcome: ({ mbti }) => toOutcome(mbti, (code) => MBTI_TYPES.find(({ type }) => type === code)?.name),
  },
  {
    id: 'temperament',
    label: '气质',
    icon: Flame,
    title: '气质类型',
    description: '探索你的先天行为风格，了解胆汁、多血、粘液、抑郁四种气质倾向。',
    invitation: '先天特质',
    links: LINKS,
    readOutcome: ({ temperament }) => toOutcome(temperament, (name) => findIn(TEMPERAMENT_TYPES, name)?.name),
  },
  {
    id: 'enneagram',
    label: '九型',
    icon: Compass,
    title: '九型人格测试',
    description: '透视你的核心动机与深层恐惧，发现这九种其一属于你的灵魂底色。',
    invitation: '核心动机',
    links: LINKS,
    // The profile has "4号" for type 4.
    readOutcome: ({ enneagram }) =>
      toOutcome(enneagram, (type) => findIn(ENNEAGRAM_TYPES, type.replace('号', ''))?.name),
  },
  {
    id: 'bigfive',
    label: '大五',
    icon: Waves,
    title: '大五人格 OCEAN',
    description: '用五个维度描绘稳定的人格倾向，可用于个人发展与职场表现参考。',
    invitation: '稳定人格',
    links: LINKS,
    chip: 'note',
    readOutcome: ({ bigFive }) =>
      bigFive && {
        value: 'OCEAN',
        note: BIG_FIVE_DIMENSIONS[rankByScore(BIG_FIVE_TRAIT_ORDER, bigFive.scores)[0]!].nameZh,
      },
  },
]
