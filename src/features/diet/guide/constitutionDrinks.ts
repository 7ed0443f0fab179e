import { type ConstitutionId, findConstitutionId } from '@/services/wellness/constitutions'

/** Traditional advice for a constitution. Its terms needn't be names from `TEA_GUIDE_CATALOG`. */
export type ConstitutionDrinkAdvice = { recommended: readonly string[]; avoid: readonly string[]; tips: string }

const CONSTITUTION_DRINK_ADVICE: Readonly<Record<ConstitutionId, ConstitutionDrinkAdvice>> = {
  yinxu: {
    recommended: ['花草茶', '普洱茶（熟）', '淡绿茶'],
    avoid: ['浓咖啡', '浓茶', '冰镇饮品'],
    tips: '阴虚体质宜滋阴润燥，避免过热过燥的饮品。',
  },
  yangxu: {
    recommended: ['红茶', '普洱茶（熟）', '姜茶'],
    avoid: ['冰咖啡', '冷饮', '寒凉花草茶'],
    tips: '阳虚体质宜温热暖身，避免冰镇和寒凉的饮品。',
  },
  qixu: {
    recommended: ['红茶', '普洱茶（熟）', '黄芪茶'],
    avoid: ['浓咖啡', '空腹饮茶'],
    tips: '气虚体质宜温和益气，避免浓咖啡和空腹饮茶。',
  },
  tanshi: {
    recommended: ['普洱茶', '乌龙茶', '薏米茶'],
    avoid: ['奶茶', '高糖饮品', '甜咖啡'],
    tips: '痰湿体质宜清淡化湿，避免高糖和奶味厚重的饮品。',
  },
  shire: {
    recommended: ['绿茶', '菊花茶', '薄荷茶'],
    avoid: ['烈性咖啡', '热茶', '酒精饮品'],
    tips: '湿热体质宜清热利湿，避免酒精和过热、过浓的饮品；花粉过敏的人不喝菊花。',
  },
  xueyu: {
    recommended: ['红茶', '玫瑰花茶', '山楂茶'],
    avoid: ['冰饮', '过浓咖啡'],
    tips: '血瘀体质宜温润行血，避免冰饮和过浓的咖啡。',
  },
  qiyu: {
    recommended: ['玫瑰花茶', '茉莉花茶', '薄荷茶'],
    avoid: ['下午后咖啡', '浓茶'],
    tips: '气郁体质宜疏肝解郁，避免浓茶和下午以后的咖啡。',
  },
  tebing: {
    recommended: ['温和花草茶', '淡绿茶', '温水'],
    avoid: ['复杂配方饮品', '未知成分茶饮'],
    tips: '特禀体质宜简单温和，避免成分不明的饮品；花粉过敏的人不喝菊花和洋甘菊。',
  },
  pinghe: {
    recommended: ['各类茶饮适量'],
    avoid: ['过量咖啡因', '过甜饮品'],
    tips: '平和体质宜均衡适量，避免过量咖啡因和过甜的饮品。',
  },
}

export function findDrinkAdvice(bodyType: string): ConstitutionDrinkAdvice | undefined {
  const id = findConstitutionId(bodyType)
  return id && CONSTITUTION_DRINK_ADVICE[id]
}

/** The terms 淡绿茶 and 普洱茶（熟） match the drinks 绿茶 and 普洱茶. */
export const matchesDrinkTerm = (name: string, term: string) => name.includes(term) || term.includes(name)

export type DrinkVerdict = 'recommended' | 'avoid' | 'neutral'

export function judgeDrink(name: string, advice: ConstitutionDrinkAdvice | undefined): DrinkVerdict {
  const matchesAny = (terms: readonly string[] = []) => terms.some((term) => matchesDrinkTerm(name, term))
  if (matchesAny(advice?.recommended)) return 'recommended'
  return matchesAny(advice?.avoid) ? 'avoid' : 'neutral'
}
