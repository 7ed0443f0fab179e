/*
 * Describes each temperament for the result page, which looks up its texts, color and icon by the
 * temperament's name.
 */
import type { Temperament } from '@/services/profile/testResults'

type TemperamentType = {
  /** Both names, such as 胆汁质 (Choleric). */
  name: string
  nameEn: string
  /**
   * Four phrases of four characters, separated by 、 and ended by 。, which a test checks.
   */
  description: string
  /**
   * The order matters: for a close second temperament, only the first three are shown. They also
   * serve as React keys, so none may occur twice.
   */
  features: readonly string[]
  /**
   * Used for the score bar and, dimmed, behind the icon.
   */
  color: string
  icon: string
  advice: string
}

export const TEMPERAMENT_TYPES: Readonly<Record<Temperament, TemperamentType>> = {
  胆汁质: {
    name: '胆汁质 (Choleric)',
    nameEn: 'Choleric',
    description: '说干就干、有话直说、敢闯敢拼、来去如风。',
    features: ['热情', '直爽', '精力旺盛', '急躁', '易冲动'],
    color: '#ef4444',
    icon: '🔥',
    advice: '建议在做决定前多冷静思考，培养耐心。',
  },
  多血质: {
    name: '多血质 (Sanguine)',
    nameEn: 'Sanguine',
    description: '笑口常开、一见如故、点子不断、随遇而安。',
    features: ['活泼', '灵敏', '善交际', '适应力强', '缺乏耐力'],
    color: '#eab308',
    icon: '✨',
    advice: '建议培养毅力和专注力，避免虎头蛇尾。',
  },
  粘液质: {
    name: '粘液质 (Phlegmatic)',
    nameEn: 'Phlegmatic',
    description: '不慌不忙、说到做到、埋头苦干、细水长流。',
    features: ['稳重', '安静', '自制力强', '坚韧', '冷漠'],
    color: '#3b82f6',
    icon: '💧',
    advice: '建议多参与社交活动，提高积极性和主动性。',
  },
  抑郁质: {
    name: '抑郁质 (Melancholic)',
    nameEn: 'Melancholic',
    description: '见微知著、情深意长、内心丰富、力求完美。',
    features: ['敏感', '细心', '情感深刻', '孤僻', '优柔寡断'],
    color: '#8b5cf6',
    icon: '🌙',
    advice: '建议多看到事物的光明面，增强自信，多交朋友。',
  },
}
