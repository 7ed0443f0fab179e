import { array, type InferOutput, number, object, string } from 'valibot'
import { removeText, writeText } from '@/platform/keyValueStore'
import { plainText, storedValue } from '@/platform/storedValue'
import { toggleListItem } from '@/utils/lists'
import { pickAtRandom, shuffle } from '@/utils/random'

const EnergyBoostActivitySchema = object({
  id: number(),
  title: string(),
  description: string(),
  icon: string(),
  category: string(),
  /** Points shown beside the task. They are not added up. */
  upReward: number(),
})
export type EnergyBoostActivity = InferOutput<typeof EnergyBoostActivitySchema>

export const ENERGY_BOOST_ACTIVITIES: readonly EnergyBoostActivity[] = [
  {
    id: 1,
    title: '晨间冥想',
    description: '10 分钟冥想，稳定情绪频率',
    icon: '🧘',
    category: 'mindfulness',
    upReward: 150,
  },
  {
    id: 2,
    title: '户外散步',
    description: '自然中散步 20 分钟，补充阳光',
    icon: '🌳',
    category: 'physical',
    upReward: 200,
  },
  {
    id: 3,
    title: '深呼吸练习',
    description: '3 轮深呼吸，迅速放松神经',
    icon: '🌬️',
    category: 'mindfulness',
    upReward: 100,
  },
  {
    id: 4,
    title: '健康早餐',
    description: '均衡蛋白与纤维，让能量更稳定',
    icon: '🥗',
    category: 'diet',
    upReward: 150,
  },
  {
    id: 5,
    title: '拉伸运动',
    description: '舒展肌肉，释放紧绷与疲惫感',
    icon: '🤸',
    category: 'physical',
    upReward: 150,
  },
  {
    id: 6,
    title: '感恩练习',
    description: '记录 3 件感恩事，补足心态能量',
    icon: '🙏',
    category: 'mindfulness',
    upReward: 100,
  },
  { id: 7, title: '保持水分', description: '喝一杯温水，唤醒代谢节奏', icon: '💧', category: 'diet', upReward: 50 },
  { id: 8, title: '积极思考', description: '读一段鼓励文字，重启动力', icon: '✨', category: 'balance', upReward: 100 },
]

export const ENERGY_GUIDANCE_LINES = [
  '保持积极心态，每一天都是新的开始。',
  '合理安排时间，劳逸结合更高效。',
  '给自己设定小目标，逐步实现大梦想。',
  '保持良好作息，质量比时长更重要。',
  '学会放下焦虑，把注意力放回身体。',
]

export const TASKS_A_DAY = 4

export const drawDailyEnergyTasks = (): EnergyBoostActivity[] =>
  shuffle(ENERGY_BOOST_ACTIVITIES, Math.random).slice(0, TASKS_A_DAY)

export const pickGuidanceLine = () => pickAtRandom(ENERGY_GUIDANCE_LINES)

// --- saved for the day ----------------------------------------------------------------------------------------------

export const ENERGY_BOOST_KEYS = {
  lastReset: 'energy_boost_last_reset',
  completed: 'energy_boost_completed',
  activities: 'energy_boost_activities',
  guidance: 'energy_boost_guidance',
}

/** Date key of the day for which the tasks were picked. */
export const taskDay = plainText(ENERGY_BOOST_KEYS.lastReset)
export const guidanceLine = plainText(ENERGY_BOOST_KEYS.guidance)
export const dailyTasks = storedValue(ENERGY_BOOST_KEYS.activities, array(EnergyBoostActivitySchema), () => [])
/** Ids of the completed tasks, in the order in which they were ticked. */
export const doneTasks = storedValue(ENERGY_BOOST_KEYS.completed, array(number()), () => [])

/** Picks and saves the day's tasks and guidance line, unless that has been done already. */
export function beginDay(today: string) {
  const hasTasks = taskDay.read() === today && dailyTasks.read().length > 0
  if (hasTasks && guidanceLine.read()) return
  if (!hasTasks) {
    void removeText(ENERGY_BOOST_KEYS.completed)
    void dailyTasks.write(drawDailyEnergyTasks())
  }
  void writeText(ENERGY_BOOST_KEYS.guidance, pickGuidanceLine())
  // Last, as the page shows the tasks and the line as soon as this is today.
  void writeText(ENERGY_BOOST_KEYS.lastReset, today)
}

export const toggleTask = (id: number) => doneTasks.change((ids) => toggleListItem(ids, id))
