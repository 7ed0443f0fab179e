import type { UserProfile } from '../profile/userProfile'

/** What the prompts for a Chinese birth chart say alike. */

export const genderWord = ({ gender }: UserProfile) => (gender === 'male' ? '男' : '女')

/** The lines on the birth time; `purpose` says what the true solar time is to be used for. */
export const birthTimeLines = ({ birthTime }: UserProfile, solarTime: string | undefined, purpose: '排盘' | '推演') =>
  solarTime
    ? `- 用户出生时间（标准时间）：${birthTime}
- 经校正的真太阳时：${solarTime} (请务必使用此时间进行${purpose})`
    : `- 出生时间：${birthTime} (请自行根据经度校正为真太阳时)`
