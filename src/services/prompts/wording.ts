const GENDERS: Readonly<Record<string, string>> = { male: '男', female: '女' }

export const describeNickname = (nickname: string | undefined, fallback = '朋友') => nickname?.trim() || fallback

/** 男 or 女. Charts need a gender, and assume 女 if it is unknown; other prompts pass their own `fallback`. */
export const describeGender = (gender: string | undefined, fallback = '女') => GENDERS[gender ?? ''] ?? fallback

/** The time of birth for a prompt. If it is unknown, charts are computed for noon. */
export const describeBirthTime = (birthTime: string | undefined) => birthTime || '未提供，按 12:00 计'

/** A note to add after the birth pillars: without a time of birth, the hour pillar is only assumed. */
export const noteUnknownTime = (birthTime: string | undefined) =>
  birthTime ? '' : `（出生时间${describeBirthTime(birthTime)}）`

/**
 * Add this to every prompt with user text that may mention feelings or symptoms: people in despair or pain also ask
 * the tarot cards. Wishes for a drink or questions about a server don't need it.
 */
export const EMERGENCY_INSTRUCTIONS =
  '用户说到想伤害自己或别人时，先放下其他话题，请对方马上联系信任的人和当地的急救或警方（中国大陆拨打120或110，心理援助热线是12356）。说到胸痛、喘不上气、突然说不清话或半身无力等急症时，第一句就请对方马上拨打120，不先分析，也不先给调理的办法。'

/** The part of a prompt about critical readings, which need a doctor; empty without any. */
export const describeUrgentReadings = (urgentAdvice: string) =>
  urgentAdvice &&
  `【需要就医的读数】
${urgentAdvice}
先明确建议就医，再写其他内容，不把它说成小问题，也不建议运动。

`
