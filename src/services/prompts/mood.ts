import {
  BODY_SENSATIONS,
  type BodySensation,
  MOOD_TYPES,
  type MoodMonthlyStats,
  type MoodType,
} from '../wellness/moodDiary'
import { askForText, standIn } from './answers'

const HINT_FAILED = standIn('感知连接微弱，请静心深呼吸，稍后再试。')

/** Sensations that can also be signs of a stroke or a heart attack. */
const MAY_BE_URGENT: readonly BodySensation[] = ['tingling', 'numb']
const CALL_FOR_HELP = '\n末尾另加一句，不计字数：一侧身体突然麻木无力、嘴歪、说不清话，或胸痛，就马上拨打120。'

/** Short advice for a mood and a body sensation; never rejects. */
export function generateMoodHealingHint(mood: MoodType, sensation: BodySensation): Promise<string> {
  const { label, chakraName, chakraId } = BODY_SENSATIONS[sensation]
  const prompt = `用户当前情绪：${MOOD_TYPES[mood].label}。
用户身体感受：${label}。
按照“身体感受-脉轮状态”的对应模型，这种感受通常与${chakraName}（${chakraId}）的能量状态有关。
请写一段简短、温柔、有支持感的疗愈指引，不超过100字，其中包括：（1）这种感受可能说明该脉轮处于怎样的能量状态，是阻塞、活跃还是失衡；（2）一个当下就能做的简单动作，例如深呼吸、简单的伸展或冥想画面。
语气像一位温和的疗愈师，给予无条件的接纳与支持。${MAY_BE_URGENT.includes(sensation) ? CALL_FOR_HELP : ''}`
  return askForText({ prompt, label: 'AI Mood Hint Error:' }, { empty: '', failed: HINT_FAILED })
}

const SUMMARY_EMPTY = standIn(
  '这个月你经历了不少情绪波动，但每一份心情都是成长的足迹。保持对生活的热爱，继续记录你的点滴吧。',
)
const SUMMARY_FAILED = standIn('由于宇宙信号波动，AI暂时无法生成总结。但请相信，每一个当下的你都是最真实的。')

/** Summarises the moods of a month (from 1 to 12); never rejects. */
export function generateMonthlyMoodSummary(year: number, month: number, stats: MoodMonthlyStats): Promise<string> {
  const counts = Object.entries(MOOD_TYPES)
    .map(([mood, { label }]) => ({ label, count: stats.moodCounts[mood as MoodType] }))
    .filter(({ count }) => count > 0)
    .map(({ label, count }) => `${label}: ${count}天`)
  const prompt = `这是用户${year}年${month}月的心情统计：${counts.join('，')}。
总计记录了${stats.totalDays}天。
请写一份温暖、有深度、有启发的月度心情总结。要求：
1. 语气亲切，像一位懂心理学的朋友。
2. 分析这些心情背后可能的生活状态或心理倾向。
3. 给出一到两条关于心理健康或生活的建议。
4. 约150字，使用中文。`
  return askForText({ prompt, label: 'AI Mood Summary Error:' }, { empty: SUMMARY_EMPTY, failed: SUMMARY_FAILED })
}
