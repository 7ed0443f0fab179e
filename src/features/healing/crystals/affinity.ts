import { CRYSTALS, type Crystal, findCrystal } from '@/services/catalogue/crystals'
import type { CrystalAffinity, UserProfile } from '@/services/profile/userProfile'
import type { AffinityPick } from '@/services/prompts/crystals'
import { parseDateKey, toDateNumber } from '@/utils/days'
import { pickByHash } from '@/utils/random'
import { computeDailyEnergy, recommendDailyCrystals } from './dailyCrystal'

export const AFFINITY_FEELINGS = [
  '焦虑不安',
  '疲惫无力',
  '情绪低落',
  '迷茫卡住',
  '社交紧绷',
  '渴望专注',
  '需要勇气',
  '想要疗愈',
  '希望转机',
  '平静稳定',
] as const
type AffinityFeeling = (typeof AFFINITY_FEELINGS)[number]

/** The feeling chosen in the last test; without one, the first option. */
export const readFeeling = (affinity: CrystalAffinity | undefined): AffinityFeeling =>
  AFFINITY_FEELINGS.find((feeling) => feeling === affinity?.feeling) ?? AFFINITY_FEELINGS[0]

const countDigits = (birthday: string) => birthday.replaceAll('-', '').length

/** Shown until the user has taken the test; changes each day. */
export const pickDefaultAffinityCrystal = (birthday: string, dateKey: string): Crystal =>
  pickByHash(CRYSTALS, toDateNumber(parseDateKey(dateKey)!) + countDigits(birthday))

/** The test result without AI: the crystal that the user chose at first sight, otherwise the crystal of the day. */
export function pickAffinityCrystalLocally(
  profile: Pick<UserProfile, 'chakraStatus'>,
  feeling: string,
  firstSightCrystalId: string | undefined,
  dateKey: string,
): AffinityPick {
  const lucky = recommendDailyCrystals(profile, computeDailyEnergy(profile, dateKey), dateKey).luckyCrystal
  const firstSight = findCrystal(firstSightCrystalId)
  const crystal = firstSight ?? lucky.crystal
  return {
    crystal,
    reason: firstSight
      ? `你第一眼选择了${crystal.name}，这通常代表潜意识已感应到当前最需要的能量。`
      : `当前感受「${feeling}」下，${crystal.name}与今日能量状态匹配度最高。`,
    ritual: `将${crystal.name}贴近对应脉轮位置，缓慢呼吸3轮，想象它的能量在体内流动。`,
    affirmation: lucky.affirmation,
  }
}

/** The result of the last test, as saved in the profile; `undefined` if there is none or its crystal is unknown. */
export function restoreAffinityPick(affinity: CrystalAffinity | undefined): AffinityPick | undefined {
  const crystal = findCrystal(affinity?.crystalId)
  return (
    crystal && {
      crystal,
      reason: affinity?.aiReason || `${crystal.name}是你当前状态的高匹配水晶。`,
      ritual: `将${crystal.name}贴近对应脉轮，进行3次缓呼吸，让注意力回到身体。`,
      affirmation: '我与适合我的能量同频。',
    }
  )
}

/** The card's texts for a crystal that the user selected in the list. */
export const describeBrowsed = (crystal: Crystal): AffinityPick => ({
  crystal,
  reason: `${crystal.name}：${crystal.mainEffects.slice(0, 2).join('、')}`,
  ritual: `将${crystal.name}握于掌心，做3次深呼吸，感受能量流动。`,
  affirmation: '我允许自己探索更多适合当下的能量。',
})

/** The card's texts before the first test. */
export const describeUntested = (crystal: Crystal): AffinityPick => ({
  crystal,
  reason: '未进行测试，已为你随机匹配一枚缘分水晶。',
  ritual: `将${crystal.name}贴近心口，缓慢呼吸3轮。`,
  affirmation: '我愿意接收当下最适合我的指引。',
})
