import { WEEKDAYS } from '@/utils/days'
import { SOVEREIGN_HEXAGRAMS, type SovereignHexagram } from './sovereignHexagrams'

export type PracticeDayPlan = { day: string; organ: string; exercise: string }

const SUNDAY = 0
const FRIDAY = 5

/** The practice for a day, which depends on the month's hexagram and the weekday. */
export function getDayPracticePlan(
  id: string,
  now = new Date(),
): { hexagram: SovereignHexagram; plan: PracticeDayPlan } {
  const hexagram = SOVEREIGN_HEXAGRAMS.find((each) => each.id === id) ?? SOVEREIGN_HEXAGRAMS[0]!
  const [first, second] = hexagram.exercises
  const weekday = now.getDay()
  // Begins with Sunday, as `weekday` does.
  const exercises = [
    '卯酉沐浴+全身轻拍打',
    first.name,
    second.name,
    '简化小周天+揉腹',
    first.name,
    '静坐调息',
    '完整导引套路',
  ]
  const isRestDay = weekday === SUNDAY || weekday === FRIDAY
  return {
    hexagram,
    plan: { day: `周${WEEKDAYS[weekday]}`, organ: isRestDay ? '三焦' : hexagram.organ, exercise: exercises[weekday]! },
  }
}

/** The items that are ticked off each day. Ticks are saved by index, so don't change their order. */
export const DAILY_PRACTICE_SCHEDULE = [
  {
    time: '06:30-06:45',
    activity: '晨起小周天',
    keyPoints: '舌尖轻抵上腭，吸气时提肛、意念沿督脉上行，呼气时放松、沿任脉下行，心意轻放在今天的主养脏腑。',
  },
  {
    time: '07:00-07:20',
    activity: '导引练习',
    keyPoints: '动作跟着呼吸慢慢做，身上微微出汗就停，不去追求“气感”。',
  },
  {
    time: '12:00-12:10',
    activity: '午时静坐',
    keyPoints: '坐直闭眼，把注意力放在两乳之间的膻中穴，呼吸顺其自然。',
  },
  {
    time: '18:00-18:30',
    activity: '晚餐进食',
    keyPoints: '细嚼慢咽，吃到七分饱就停，食材照今天的五味原则来选。',
  },
  {
    time: '21:30-21:45',
    activity: '睡前收功',
    keyPoints: '小周天做三个短循环，顺时针揉腹 36 圈，再搓脚心的涌泉穴 1 分钟。',
  },
] as const

export const DAOYIN_EXERCISES = [
  { name: '补肾势', rhyme: '坐地叉手，一足踏中，呼蹬吸收，腰膝松通' },
  { name: '固肾腰', rhyme: '抬手过头，落掌抚腰，循腿攀足，缓起莫摇' },
  { name: '补脾势', rhyme: '端身正坐，开弓射雕，左推右引，力到指梢' },
  { name: '调脾胃', rhyme: '一掌上托，一掌下按，对拉拔长，左右交换' },
  { name: '补肝势', rhyme: '两掌相叠，按稳一腿，转腰向侧，慢去慢回' },
  { name: '理三焦', rhyme: '十指相叉，翻掌托天，目随手上，落臂还原' },
  { name: '休息日', rhyme: '休息一日，意念放轻，空掌拍打，由肩到胫' },
] as const

export const MICROCOSMIC_ORBIT_STEPS = [
  {
    step: 1,
    name: '预备',
    duration: '3分钟',
    details:
      '穿宽松的衣服，坐着或躺着都可以。舌尖轻抵上腭，头顶微微上领，尾骨轻轻内收，两手放在关元穴（脐下约四指宽）前。自然呼吸 36 次，把注意力慢慢放到小腹，也就是传统所说的下丹田。',
  },
  {
    step: 2,
    name: '炼己入静',
    duration: '2分钟',
    details: '在心里数呼吸，从 1 数到 18，再从 1 数起。念头来了不用赶，由它过去，回到数字上就好。',
  },
  {
    step: 3,
    name: '督升任降',
    duration: '8-10轮',
    details:
      '吸气时，意念带着气从下丹田出发，经尾骨沿后背正中升到头顶；在头顶稍停，正转三圈，反转三圈；呼气时，沿身体前面的正中线落回丹田。稍停时照常呼吸，不要憋气。',
  },
  {
    step: 4,
    name: '卯酉沐浴',
    duration: '2分钟',
    details: '不再引导，只是自然呼吸。先把注意力停在后背与心口相对的夹脊，1 分钟；再移到胸口正中的膻中穴，1 分钟。',
  },
  {
    step: 5,
    name: '收功',
    duration: '1分钟',
    details: '想着气回到丹田，静静停一会儿。搓热手掌，搓脸 36 次，顺时针揉腹 36 圈，再轻轻活动四肢，慢慢起身。',
  },
] as const

export const PRACTICE_NOTES = {
  warnings: [
    '导引不用蛮力，不长时间憋气；出大汗就停下来休息。',
    '血压高的人，头顶转圈的意念从简；有青光眼的人，不做上举和仰头的动作；这两类人弯腰都要浅，头不低于腰。',
    '饮食不偏重一味，少吃生冷油腻，每餐不过饱。',
    '小周天不追求“气感”，有没有感觉都一样练；头晕或心慌时，睁眼停下。',
  ],
  signals: [
    '身体：手脚暖和，腰背松快，练完不觉得累。',
    '作息：到点就困，夜里少醒，早晨醒来有精神。',
    '脏腑：吃饭有胃口，饭后不胀，大便规律。',
    '情绪：遇事不急，心里安稳，容易高兴起来。',
  ],
} as const
