/** Stems, branches and the five elements, as all calendar calculations use them. */

export const FIVE_ELEMENTS = ['木', '火', '土', '金', '水'] as const
export type FiveElement = (typeof FIVE_ELEMENTS)[number]

export const HEAVENLY_STEMS = ['甲', '乙', '丙', '丁', '戊', '己', '庚', '辛', '壬', '癸'] as const
export type HeavenlyStem = (typeof HEAVENLY_STEMS)[number]

export const EARTHLY_BRANCHES = ['子', '丑', '寅', '卯', '辰', '巳', '午', '未', '申', '酉', '戌', '亥'] as const
export type EarthlyBranch = (typeof EARTHLY_BRANCHES)[number]

export const STEM_ELEMENTS: Readonly<Record<string, FiveElement>> = {
  甲: '木',
  乙: '木',
  丙: '火',
  丁: '火',
  戊: '土',
  己: '土',
  庚: '金',
  辛: '金',
  壬: '水',
  癸: '水',
}

export const STEM_YIN_YANG: Readonly<Record<string, '阳' | '阴'>> = {
  甲: '阳',
  乙: '阴',
  丙: '阳',
  丁: '阴',
  戊: '阳',
  己: '阴',
  庚: '阳',
  辛: '阴',
  壬: '阳',
  癸: '阴',
}

export const BRANCH_ELEMENTS: Readonly<Record<string, FiveElement>> = {
  子: '水',
  丑: '土',
  寅: '木',
  卯: '木',
  辰: '土',
  巳: '火',
  午: '火',
  未: '土',
  申: '金',
  酉: '金',
  戌: '土',
  亥: '水',
}

/** The same as `--color-wood` to `--color-water` in `tokens.css`: a canvas can't use CSS variables. */
export const ELEMENT_COLORS: Readonly<Record<FiveElement, string>> = {
  木: '#10b981',
  火: '#f43f5e',
  土: '#f59e0b',
  金: '#e2e8f0',
  水: '#3b82f6',
}

/** The elements that an element generates (`sheng`) and overcomes (`ke`), or that generate and overcome it (`bei…`). */
export type ElementRelations = { sheng: FiveElement; ke: FiveElement; beiSheng: FiveElement; beiKe: FiveElement }

const ELEMENT_RELATIONS: Readonly<Record<FiveElement, ElementRelations>> = {
  木: { sheng: '火', ke: '土', beiSheng: '水', beiKe: '金' },
  火: { sheng: '土', ke: '金', beiSheng: '木', beiKe: '水' },
  土: { sheng: '金', ke: '水', beiSheng: '火', beiKe: '木' },
  金: { sheng: '水', ke: '木', beiSheng: '土', beiKe: '火' },
  水: { sheng: '木', ke: '火', beiSheng: '金', beiKe: '土' },
}

export const getElementRelations = (element: FiveElement) => ELEMENT_RELATIONS[element]

/** The elements of a pillar's stem and branch; `undefined` for any other character. */
export const getPillarElements = (pillar: string): { stemElement?: FiveElement; branchElement?: FiveElement } => ({
  stemElement: STEM_ELEMENTS[pillar.charAt(0)],
  branchElement: BRANCH_ELEMENTS[pillar.charAt(1)],
})
