/** A figure that stays the same when turned upside down ("皆"), or a pair that turns into each other ("反覆"). */
export type PalaceHexagram = {
  /** The first figure's number in the order of the Book of Changes. */
  id: number
  name: string
  /** The second figure of a pair. */
  pair?: string
  type: '皆' | '反覆'
  /** The upper trigram, then the lower one; a single symbol when both are the same. */
  trigram: string
}

export const PALACE_HEXAGRAMS: readonly PalaceHexagram[] = [
  { id: 1, name: '乾', type: '皆', trigram: '☰' },
  { id: 2, name: '坤', type: '皆', trigram: '☷' },
  { id: 3, name: '屯', pair: '蒙', type: '反覆', trigram: '☵☳' },
  { id: 5, name: '需', pair: '讼', type: '反覆', trigram: '☵☰' },
  { id: 7, name: '师', pair: '比', type: '反覆', trigram: '☷☵' },
  { id: 9, name: '小畜', pair: '履', type: '反覆', trigram: '☴☰' },
  { id: 11, name: '泰', pair: '否', type: '反覆', trigram: '☷☰' },
  { id: 13, name: '同人', pair: '大有', type: '反覆', trigram: '☰☲' },
  { id: 15, name: '谦', pair: '豫', type: '反覆', trigram: '☷☶' },
  { id: 17, name: '随', pair: '蛊', type: '反覆', trigram: '☱☳' },
  { id: 19, name: '临', pair: '观', type: '反覆', trigram: '☷☱' },
  { id: 21, name: '噬嗑', pair: '贲', type: '反覆', trigram: '☲☳' },
  { id: 23, name: '剥', pair: '复', type: '反覆', trigram: '☶☷' },
  { id: 25, name: '无妄', pair: '大畜', type: '反覆', trigram: '☰☳' },
  { id: 27, name: '颐', type: '皆', trigram: '☶☳' },
  { id: 28, name: '大过', type: '皆', trigram: '☱☴' },
  { id: 29, name: '坎', type: '皆', trigram: '☵' },
  { id: 30, name: '离', type: '皆', trigram: '☲' },
  { id: 31, name: '咸', pair: '恒', type: '反覆', trigram: '☱☶' },
  { id: 33, name: '遁', pair: '大壮', type: '反覆', trigram: '☰☶' },
  { id: 35, name: '晋', pair: '明夷', type: '反覆', trigram: '☲☷' },
  { id: 37, name: '家人', pair: '睽', type: '反覆', trigram: '☴☲' },
  { id: 39, name: '蹇', pair: '解', type: '反覆', trigram: '☵☶' },
  { id: 41, name: '损', pair: '益', type: '反覆', trigram: '☶☱' },
  { id: 43, name: '夬', pair: '姤', type: '反覆', trigram: '☱☰' },
  { id: 45, name: '萃', pair: '升', type: '反覆', trigram: '☱☷' },
  { id: 47, name: '困', pair: '井', type: '反覆', trigram: '☱☵' },
  { id: 49, name: '革', pair: '鼎', type: '反覆', trigram: '☱☲' },
  { id: 51, name: '震', pair: '艮', type: '反覆', trigram: '☳' },
  { id: 53, name: '渐', pair: '归妹', type: '反覆', trigram: '☴☶' },
  { id: 55, name: '丰', pair: '旅', type: '反覆', trigram: '☳☲' },
  { id: 57, name: '巽', pair: '兑', type: '反覆', trigram: '☴' },
  { id: 59, name: '涣', pair: '节', type: '反覆', trigram: '☴☵' },
  { id: 61, name: '中孚', type: '皆', trigram: '☴☱' },
  { id: 62, name: '小过', type: '皆', trigram: '☳☶' },
  { id: 63, name: '既济', pair: '未济', type: '反覆', trigram: '☵☲' },
]

const FIRST_TRIGRAM = '☰'.charCodeAt(0)

/** The lines of the first figure from the lowest up, true for a whole one. */
export function getPalaceLines({ trigram }: PalaceHexagram): boolean[] {
  const [upper = '', lower = upper] = trigram
  // Unicode lists the trigrams as binary numbers, whose ones are the broken lines and whose first digit is the lowest.
  return (lower + upper).split('').flatMap((symbol) => {
    const broken = symbol.charCodeAt(0) - FIRST_TRIGRAM
    return [4, 2, 1].map((line) => !(broken & line))
  })
}
