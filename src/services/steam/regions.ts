/** In the order of the price lists that sources send without region codes. */
export const STEAM_REGIONS = [
  { code: 'RU', name: '俄罗斯' },
  { code: 'KZ', name: '哈萨克斯坦' },
  { code: 'UA', name: '乌克兰' },
  // The store has one price region for Pakistan and its neighbours, except India.
  { code: 'PK', name: '南亚' },
  { code: 'TR', name: '土耳其' },
  { code: 'AR', name: '阿根廷' },
  { code: 'AZ', name: '阿塞拜疆' },
  { code: 'VN', name: '越南' },
  { code: 'ID', name: '印尼' },
  { code: 'IN', name: '印度' },
  { code: 'BR', name: '巴西' },
  { code: 'CL', name: '智利' },
  { code: 'ZA', name: '南非' },
  { code: 'HK', name: '中国香港' },
] as const

/** The price in one region. If `cny` is missing or 0, the game is not sold there, or its price is unknown. */
export type RegionPrice = {
  code: string
  name: string
  /** The store's own text, in the region's currency. */
  display?: string
  cny?: number
}
