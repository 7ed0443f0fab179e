import { writeText } from '@/platform/keyValueStore'
import { pickByHash, sumCodeUnits } from '@/utils/random'
import type { AnimalId, PlantId } from './totemQuestions'

type TotemDailyTask = { title: string; action: string; duration: string }

const TOTEM_DAILY_TASKS: Readonly<Record<PlantId, readonly TotemDailyTask[]>> = {
  cedar: [
    {
      title: '扎根练习',
      action: '天暖时赤脚站在草地上，感受脚下稳稳的大地；脚上有伤或发麻就穿着鞋。',
      duration: '5 分钟',
    },
    { title: '边界清理', action: '收拾书桌或床头，给自己留出一个干净、不受打扰的角落。', duration: '5 分钟' },
    { title: '净化呼吸', action: '吸气数到 4，呼气数到 6，重复 6 次。', duration: '2 分钟' },
  ],
  lotus: [
    { title: '净化练习', action: '用温水洗手 30 秒，想象旧的情绪随水流走。', duration: '1 分钟' },
    { title: '清明书写', action: '写下今天想放下的一件事，再把它划掉。', duration: '3 分钟' },
  ],
  bamboo: [
    { title: '节律启动', action: '伸展脖子、肩膀和后背，一共 10 次。', duration: '3 分钟' },
    { title: '最小行动', action: '挑一件事，只做 10 分钟，当作开头。', duration: '10 分钟' },
  ],
  rose: [
    { title: '心轮呼吸', action: '一只手放在胸口，深呼吸 6 次，对自己说一句温柔的肯定。', duration: '2 分钟' },
    { title: '温柔边界', action: '写下一句礼貌的拒绝，今天找机会说出口。', duration: '2 分钟' },
  ],
  sage: [
    { title: '断舍离', action: '删掉一个不再需要的应用或文件。', duration: '3 分钟' },
    { title: '重启仪式', action: '关掉屏幕，闭上眼睛，听一首曲子。', duration: '5 分钟' },
  ],
}

const TOTEM_GENERAL_TASKS: readonly TotemDailyTask[] = [
  { title: '最小练习', action: '深呼吸 3 次，把注意力带回手上的事。', duration: '1 分钟' },
  { title: '身体回归', action: '慢慢喝完一杯温水。', duration: '2 分钟' },
]

const GENERAL_GUARD_SENTENCES = [
  '今日守护：放慢一点，给自己三次深呼吸。',
  '今日守护：把注意力放回身体，让双脚踩稳地面。',
  '今日守护：迈出最小的一步，让能量重新流动。',
]

const TOTEM_GUARD_SENTENCES: Readonly<Record<AnimalId, readonly string[]>> = {
  bear: [
    '今日守护：像冬眠的熊那样，先把力气攒起来。',
    '今日守护：慢也没关系，根长厚了再出发。',
    '今日守护：把情绪放回身体里，安定下来再动手。',
  ],
  eagle: ['今日守护：抬高视野，如鹰盘旋，让决定更清明。', '今日守护：先看清全局，再做好最要紧的那一件事。'],
  wolf: ['今日守护：像狼一样守住边界，信任直觉的第一声。', '今日守护：少解释一句，确认了底线，再靠近。'],
  fox: ['今日守护：学狐狸灵巧转身，从缝隙里找到更好的路。', '今日守护：不必硬碰硬，换一条聪明的路走。'],
  dolphin: [
    '今日守护：让感受像海豚一样跃起又落下，轻轻地说，慢慢回到自己。',
    '今日守护：说出你的感受，也给自己留一份。',
  ],
}

const TOTEM_PLANT_GUARD_SUFFIXES: Readonly<Record<PlantId, string>> = {
  cedar: '守住边界，清理杂讯。',
  lotus: '允许净化与重启。',
  bamboo: '顺势而上，保持节律。',
  rose: '温柔而坚定。',
  sage: '把旧耗损放下。',
}

/** The local date without leading zeros, such as 2026-1-5: the keys of the saved tasks contain it in this format. */
export const totemDayKey = (dateKey: string) => dateKey.replaceAll('-0', '-')

/** The storage key for whether the task of a day is done. */
export const getTaskKey = (dateKey: string) => `solvane_totem_task_done_${totemDayKey(dateKey)}`

export const saveTaskDone = (dateKey: string, isDone: boolean) => writeText(getTaskKey(dateKey), String(isDone))

/** Picks an item by the date; on most days, it differs from that of the day before. */
const pickOfDay = <Item>(items: readonly Item[], dateKey: string) =>
  pickByHash(items, sumCodeUnits(totemDayKey(dateKey)))

export const pickTotemDailyTask = (dateKey: string, plantId: string | undefined) =>
  pickOfDay(TOTEM_DAILY_TASKS[plantId as PlantId] ?? TOTEM_GENERAL_TASKS, dateKey)

/** `totems` must have known ids, such as those of `findTotems`. */
export function pickTotemGuardSentence(dateKey: string, totems?: { animalId: string; plantId: string }) {
  if (!totems) return pickOfDay(GENERAL_GUARD_SENTENCES, dateKey)
  const sentence = pickOfDay(TOTEM_GUARD_SENTENCES[totems.animalId as AnimalId], dateKey)
  return `${sentence} ${TOTEM_PLANT_GUARD_SUFFIXES[totems.plantId as PlantId]}`
}
