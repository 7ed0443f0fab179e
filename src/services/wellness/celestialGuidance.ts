import { WESTERN_ZODIAC_SIGNS } from '@/utils/calendar/zodiacSigns'

const GUIDANCE_COLORS = ['淡蓝色', '草绿色', '明黄色', '丁香紫', '珊瑚橙']

/** A simple horoscope for all users. Only the sign, colour and number change, with the day of the month. */
export function getCelestialGuidance() {
  const day = new Date().getDate()
  const sign = day % WESTERN_ZODIAC_SIGNS.length
  return {
    zodiac: WESTERN_ZODIAC_SIGNS[sign]!.name,
    luckyColor: GUIDANCE_COLORS[sign % GUIDANCE_COLORS.length]!,
    luckyNumber: ((day * 7) % 10) + 1,
    summary: '今日星象显示，木星进入你的交流宫位，这将为你带来极佳的表达欲与社交机会。保持开放的心态，你会发现惊喜。',
    dos: ['深度沟通', '户外运动', '整理办公环境'],
    donts: ['冲动消费', '深夜熬夜', '过度纠结细节'],
  }
}
