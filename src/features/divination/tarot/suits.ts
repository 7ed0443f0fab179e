/** The four suits and fourteen ranks of the minor cards. */

export const TAROT_SUIT_NAMES = { wands: '权杖', cups: '圣杯', swords: '宝剑', pentacles: '星币' } as const

export type TarotSuit = keyof typeof TAROT_SUIT_NAMES
export type TarotElement = '火' | '水' | '风' | '土'

type Suit = {
  nameEn: string
  element: TarotElement
  theme: string
  symbols: readonly string[]
  history: string
  myth: string
}

export const TAROT_SUITS: Readonly<Record<TarotSuit, Suit>> = {
  wands: {
    nameEn: 'Wands',
    element: '火',
    theme: '意志、灵感、行动与成长',
    symbols: ['发芽的木杖', '新绿的叶', '开阔天地'],
    history: '权杖源自马穆鲁克纸牌上的马球杆，到了欧洲才变成木棒。',
    myth: '像普罗米修斯带来的火种：暖得了手，也催得动脚。',
  },
  cups: {
    nameEn: 'Cups',
    element: '水',
    theme: '情感、关系、直觉与疗愈',
    symbols: ['金色圣杯', '高脚杯身', '圆形杯座'],
    history: '圣杯从最早的纸牌起就是杯子，后人常拿它代表教士阶层。',
    myth: '像达格达不会见底的大锅：分出去越多，心里越满。',
  },
  swords: {
    nameEn: 'Swords',
    element: '风',
    theme: '思维、抉择、冲突与真相',
    symbols: ['出鞘的剑', '双面剑刃', '笔直剑身'],
    history: '宝剑的前身是纸牌上的弯刀，后来常与武士贵族连在一起。',
    myth: '像石中等人的剑：拔得出来，还要用得公道。',
  },
  pentacles: {
    nameEn: 'Pentacles',
    element: '土',
    theme: '物质、工作、身体与成果',
    symbols: ['五芒星', '圆形钱币', '双线圆边'],
    history: '星币原本只是钱币，旧时代表商人，近代才刻上五角星。',
    myth: '像神农播下的五谷：种进土里的，会按时回来。',
  },
}

export const MINOR_ARCANA_RANKS = [
  { rank: 'ace', number: 1, label: '王牌', labelEn: 'Ace' },
  { rank: 'two', number: 2, label: '二', labelEn: 'Two' },
  { rank: 'three', number: 3, label: '三', labelEn: 'Three' },
  { rank: 'four', number: 4, label: '四', labelEn: 'Four' },
  { rank: 'five', number: 5, label: '五', labelEn: 'Five' },
  { rank: 'six', number: 6, label: '六', labelEn: 'Six' },
  { rank: 'seven', number: 7, label: '七', labelEn: 'Seven' },
  { rank: 'eight', number: 8, label: '八', labelEn: 'Eight' },
  { rank: 'nine', number: 9, label: '九', labelEn: 'Nine' },
  { rank: 'ten', number: 10, label: '十', labelEn: 'Ten' },
  { rank: 'page', number: 11, label: '侍从', labelEn: 'Page' },
  { rank: 'knight', number: 12, label: '骑士', labelEn: 'Knight' },
  { rank: 'queen', number: 13, label: '王后', labelEn: 'Queen' },
  { rank: 'king', number: 14, label: '国王', labelEn: 'King' },
] as const

export type MinorRank = (typeof MINOR_ARCANA_RANKS)[number]
