import type { KnownPerson } from '../profile/samplePerson'
import { getConstitutionName } from '../wellness/constitutions'
import { adviseBodyMetric } from '../wellness/criticalReadings'
import { ask, standIn } from './answers'
import { withTimeContext } from './timeContext'
import { describeGender, describeNickname, describeUrgentReadings } from './wording'

/** Measurements by name, as the user entered them. */
export type BodyMeasurements = Readonly<Record<string, string | number | undefined>>

const NO_READING = standIn('未能生成分析，请确保指标录入完整。')

/** How to judge a measurement. `id` is its id in the body metrics; `names` are all names that it can have. */
const ANALYSIS_FRAME = [
  {
    id: 'bmi',
    names: ['BMI', 'bmi'],
    guidance: 'BMI：体重（kg）除以身高（m）的平方，18.5 到 24 为标准',
  },
  {
    id: 'blood_pressure',
    names: ['血压', 'bloodPressure', 'blood_pressure'],
    guidance: '血压：理想值低于 120/80 mmHg，留意盐分、情绪与睡眠的影响',
  },
  {
    id: 'heart_rate',
    names: ['静息心率', 'heartRate', 'heart_rate'],
    guidance: '静息心率：成年人多在 60 到 100 次/分，反映心肺状态与压力',
  },
  { id: 'sleep', names: ['睡眠时长', 'sleep'], guidance: '睡眠：成年人以每晚 7 到 9 小时为宜，关注规律与恢复感' },
]

/** Rejects if the request fails; resolves to a stand-in if the answer is empty. */
export async function generateBodyMetricsReading(measurements: BodyMeasurements, person: KnownPerson): Promise<string> {
  const prompt = withTimeContext(buildBodyMetricsPrompt(measurements, person))
  return (await ask({ prompt, label: 'AI Body Analysis Error:' })) || NO_READING
}

function buildBodyMetricsPrompt(measurements: BodyMeasurements, { nickname, gender, age }: KnownPerson) {
  const measured = Object.entries(measurements).flatMap(([name, value]) => {
    const text = String(value ?? '').trim()
    // The prompt already has the age of the profile.
    if (!text || name === 'age') return []
    // The same blood type under another name.
    if (name === 'blood_type' && measurements.bloodType) return []
    return [{ name, value: name === 'constitution' ? getConstitutionName(text) : text }]
  })
  const names = measured.map(({ name }) => name)
  const urgentAdvice = measured.flatMap(({ name, value }) => {
    const row = ANALYSIS_FRAME.find((each) => each.names.includes(name))
    return adviseBodyMetric(row?.id ?? name, value) ?? []
  })
  const frame = ANALYSIS_FRAME.filter((row) => row.names.some((name) => names.includes(name)))
  return `你是一位温暖专业的健康管理师，擅长解读身体数据并给出可执行的建议。

【用户档案】
昵称：${describeNickname(nickname)}
性别：${describeGender(gender, '未知')}
年龄：${age ? `${age}岁` : '未知'}

【身体指标】
${measured.map(({ name, value }) => `${name}: ${value}`).join('\n')}

【分析框架】
${frame.map(({ guidance }) => `- ${guidance}`).join('\n')}

${describeUrgentReadings(urgentAdvice.join('\n'))}【输出要求】
1. 用一句温暖的话开场。
2. 用一到两句话说清整体状况。
3. 真诚地肯定表现好的指标。
4. 温和地指出异常的指标，并解释它意味着什么；没有异常就不必寻找。
5. 给出三个具体的小改变，今天就能开始。
全文 180 到 220 字，语气像一位关心你的朋友；不恐吓，不作医学诊断，不开处方。`
}
