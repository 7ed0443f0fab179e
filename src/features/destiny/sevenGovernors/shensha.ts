export type ShenshaInfo = {
  type: 'auspicious' | 'inauspicious' | 'neutral'
  description: string
  emoji: string
}

const auspicious = (emoji: string, description: string): ShenshaInfo => ({ type: 'auspicious', description, emoji })
const inauspicious = (emoji: string, description: string): ShenshaInfo => ({ type: 'inauspicious', description, emoji })
const neutral = (emoji: string, description: string): ShenshaInfo => ({ type: 'neutral', description, emoji })

export const SHENSHA_STARS: Readonly<Record<string, ShenshaInfo>> = {
  天乙贵人: auspicious('✨', '贵人扶持，逢凶化吉，遇难呈祥'),
  天德: auspicious('🌟', '心怀仁厚，处事平和，宜多行善事'),
  月德: auspicious('🌙', '温柔宽和，待人以诚，常得好人缘'),
  文昌: auspicious('📖', '思路清楚，好学敏悟，宜读书应考'),
  文曲: auspicious('🎨', '才情细腻，长于表达，宜写作学艺'),
  驿马: neutral('🏇', '人在旅途中，机会在外，行前备妥'),
  红鸾: auspicious('💕', '情意渐生，姻缘之星，宜真诚相待'),
  天喜: auspicious('🎉', '性情开朗，喜事之星，宜与人同乐'),
  将星: auspicious('👑', '有胆有识，能担重任，宜带头做事'),
  华盖: neutral('⛅', '喜静爱思考，亲近艺文，也要会友'),
  月煞: inauspicious('🌑', '心绪易沉，做事反复，宜早些休息'),
  孤辰: inauspicious('🔭', '惯于独处，不易开口，宜常联络亲友'),
  寡宿: inauspicious('🌒', '外表清冷，情意深藏，宜多说心里话'),
  羊刃: inauspicious('⚔️', '性情刚烈，行事果断，宜先缓一口气'),
  劫煞: inauspicious('⚡', '变化突然，财物易散，宜留好后路'),
  亡神: inauspicious('🌪️', '心思深重，容易走神，宜把事写下来'),
  天罗: inauspicious('🕸️', '诸事牵绊，进展缓慢，宜一步步来'),
  地网: inauspicious('🔒', '琐事缠身，施展不开，宜先理清主次'),
  白虎: inauspicious('🐯', '行动急躁，易有磕碰，宜慢行细看'),
  太岁: neutral('🌍', '与岁星同行，变动较多，凡事求稳'),
  空亡: inauspicious('🕳️', '事多落空，谋而难成，宜守待时机'),
  天煞: inauspicious('⛈️', '外力难料，计划易改，宜多留余地'),
  紫气: auspicious('🌈', '气度从容，心地清明，宜亲近长者'),
  月孛: neutral('🌓', '感受来得深，爱憎分明，贵在节制'),
  罗睺: inauspicious('🌑', '执念较深，易起争执，宜退一步看'),
  计都: inauspicious('☄️', '念头反复，易感疏离，宜专注一件事'),
}

const INAUSPICIOUS_SHENSHA_MARKERS = [...'煞刃亡劫空罗网虎孤寡']
const AUSPICIOUS_SHENSHA_MARKERS = [...'贵德昌曲喜星官福禄紫', '天乙']

/** Unknown stars are classified by the characters in their names; inauspicious characters take precedence. */
export function classifyShensha(name: string): ShenshaInfo {
  if (Object.hasOwn(SHENSHA_STARS, name)) return SHENSHA_STARS[name]!
  const containsAny = (markers: readonly string[]) => markers.some((marker) => name.includes(marker))
  if (containsAny(INAUSPICIOUS_SHENSHA_MARKERS)) return inauspicious('⚠️', '需要注意的星曜力量，行事宜谨慎')
  if (containsAny(AUSPICIOUS_SHENSHA_MARKERS)) return auspicious('✨', '助力之星，有利于运势发展')
  return neutral('🔮', '中性星曜，顺势而为即可')
}
