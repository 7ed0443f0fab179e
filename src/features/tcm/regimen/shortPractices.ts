import type { ChakraId } from '@/services/profile/userProfile'

/** A short exercise for each chakra. */
export const SHORT_PRACTICES: Readonly<Record<ChakraId, string>> = {
  root: '双脚踩地10秒，缓慢深呼吸3次。',
  sacral: '轻揉小腹30秒，给自己一句温柔允许。',
  solar: '挺胸站立20秒，默念「我有能力」。',
  heart: '双手捂胸口，慢呼吸3次，先抱抱自己。',
  throat: '喝一口温水，轻声哼「啊」音10秒。',
  thirdEye: '轻按印堂10秒，把注意力拉回眉心。',
  crown: '闭眼听一段纯音乐30秒，放松头顶。',
}
