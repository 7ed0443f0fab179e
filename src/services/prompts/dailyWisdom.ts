/** The AI request for the daily wisdom, based on the user's profile and the time. */

import { object } from 'valibot'
import type { DayEvent } from '@/utils/calendar/dayEvents'
import type { DailyWisdom } from '../day/wisdomPhrases'
import { getMbti } from '../profile/mbti'
import type { KnownPerson } from '../profile/samplePerson'
import { buildChakraSummaryText } from '../wellness/chakraFocus'
import { getConstitutionName } from '../wellness/constitutions'
import type { MeridianHour } from '../wellness/meridianClock'
import { NonEmptyText, TextOrEmpty } from './answerFields'
import { askForJson, parseJsonAs } from './answers'
import { buildPromptSnapshot } from './promptSnapshot'
import { getDayPeriod, getDayPeriodWords } from './timeContext'
import { describeNickname } from './wording'

type WisdomQuestion = {
  profile: KnownPerson
  now: Date
  event: DayEvent | null
  meridian?: MeridianHour
  /** The text without AI. */
  local: DailyWisdom
}

export async function askForDailyWisdom(question: WisdomQuestion): Promise<DailyWisdom | null> {
  return readAnswer(
    await askForJson({ prompt: buildPrompt(question), label: 'AI Daily Wisdom Error:' }),
    question.local,
  )
}

/** An answer in prose becomes the poetic line. `null` if it contains invalid JSON. */
function readAnswer(answer: string, local: DailyWisdom): DailyWisdom | null {
  const wisdom = parseDailyWisdom(answer, local.regimenId)
  if (wisdom) return wisdom
  return answer && !answer.includes('{') ? { ...local, poetic: answer } : null
}

const WisdomAnswerSchema = object({ poetic: NonEmptyText, plain: NonEmptyText, regimenId: TextOrEmpty })

/**
 * Parses the JSON of an answer; `null` if it has no `regimenId` and there is no default. The id may be any text:
 * `getRegimenPlan` has a plan for unknown ones.
 */
export function parseDailyWisdom(answer: string, defaultRegimenId?: string): DailyWisdom | null {
  const wisdom = parseJsonAs(WisdomAnswerSchema)(answer)
  const regimenId = wisdom?.regimenId || defaultRegimenId
  return wisdom && regimenId ? { ...wisdom, regimenId } : null
}

function buildPrompt({ profile, now, event, meridian, local }: WisdomQuestion): string {
  const { calendar, time } = buildPromptSnapshot({ now, profile })
  const period = getDayPeriod(now.getHours())
  const constitution = getConstitutionName(profile.bodyType)
  const moment = [
    `当前本地时间：${time.now_local_iso}（${calendar.weekday}）。`,
    `当前时段：${period}（请确保文案氛围匹配该时段）。`,
    `当前季节：${calendar.season}季。`,
    `农历：${calendar.lunar_month}${calendar.lunar_day}。`,
    `最近节气：${calendar.solar_term_name}（已过${calendar.solar_term_days_diff}天）。`,
  ].join('')
  const eventSentence = event ? `今天是${event.isFestival ? '节日' : '节气'}：${event.name}。` : ''
  const meridianSentence = meridian
    ? `当前时辰器官节律：${meridian.organ}经当令，${meridian.description}。建议：${meridian.suggestion}。`
    : ''
  return `你是一位精通中医子午流注与现代生活方式的中文健康顾问，文风专业、文雅但不晦涩。

时间与季节：${moment}
当前背景：${eventSentence} ${meridianSentence}
用户画像：昵称${describeNickname(profile.nickname)}，星座${profile.zodiac || '未知'}，MBTI${getMbti(profile) || '未知'}，体质${constitution || '未知'}。
灵性能量画像：${buildChakraSummaryText(profile) || '暂无脉轮数据，请给出温柔且不玄的通用心灵疗愈建议。'}
规则：${writeRegimenRule({ regimenId: local.regimenId, constitution })}

时段一致性规则：poetic/plain 必须贴合“${period}”氛围，禁止出现与时段明显冲突的描述（例如：傍晚写“夜深人静/凌晨/深夜”）。可用意象参考：${getDayPeriodWords(period)}。

任务：写出“AI 每日锦囊”的两层内容。
- poetic：雅致的主文案，可自然使用“胆经当令”一类术语，含标点不超过 80 个汉字。
- plain：主文案下方的一句大白话，人人都能照做；优先给出符合当前时段的建议（傍晚可写饭后散步、温水泡脚、放下屏幕，只有夜间或深夜才写早睡、不熬夜），并包含一个 10-30 秒内就能完成的疗愈动作（捂胸慢呼吸三次、双脚站稳接地、对自己说一句接纳的话、轻声哼鸣），不超过 45 个汉字。

只输出严格的 JSON，结构为 {"poetic":"...","plain":"...","regimenId":"..."}，不要输出任何其他文字。`
}

function writeRegimenRule({ regimenId, constitution }: { regimenId: string; constitution: string }): string {
  if (regimenId === 'yinxu_intj') {
    return '用户为阴虚质且 MBTI 为 INTJ，必须突出“滋阴安神 + 理性减压”的专属建议，regimenId 填 yinxu_intj。'
  }
  if (!constitution) return `用户体质未知，请给出通用的养生方向，regimenId 填 ${regimenId}。`
  return `以用户体质“${constitution}”为核心约束匹配养生方向，regimenId 填 ${regimenId}。`
}
