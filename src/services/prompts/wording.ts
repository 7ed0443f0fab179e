import type { ChartBirth } from '../profile/samplePerson'

const GENDERS: Readonly<Record<string, string>> = { male: '男', female: '女' }

/** How prompts address a person; each has its own word for one without a name. */
export const nameOf = (nickname: string | undefined, otherwise = '朋友') => nickname?.trim() || otherwise

/** How prompts name a person's gender. */
export const nameGender = (gender: string | undefined, otherwise = '女') => GENDERS[gender ?? ''] ?? otherwise

/** The lines on the birth time in a prompt for a Chinese chart; `purpose` is what the true solar time serves. */
export const describeBirthTime = (
  { birthTime }: ChartBirth,
  solarTime: string | undefined,
  purpose: '排盘' | '推演',
) =>
  solarTime
    ? `- 用户出生时间（标准时间）：${birthTime}
- 经校正的真太阳时：${solarTime} (请务必使用此时间进行${purpose})`
    : `- 出生时间：${birthTime} (请自行根据经度校正为真太阳时)`

/** Ends each prompt that holds what a person typed: people in despair ask the cards and the stars, too. */
export const IN_DANGER =
  '用户说到想伤害自己或别人时，先放下其他话题，请对方马上联系信任的人和当地的急救或警方（中国大陆拨打120或110，心理援助热线是12356）。'
