import type { STEAM_REGIONS } from '@/services/steam/regions'
import type { DBGame } from '@/services/steam/steamGames'

export type Region = 'CN' | (typeof STEAM_REGIONS)[number]['code']

export const CHINA = '中国区'

/** What a game costs in a region. Where it has no price of its own there, that of the Chinese store stands and says so. */
export function getRegionPrice({ currentPrice, prices }: DBGame, region: Region) {
  const abroad = region === 'CN' ? undefined : prices?.find(({ code }) => code === region)?.cny
  if (abroad) return { price: abroad, isChinese: false }
  return { price: currentPrice, isChinese: true, note: region !== 'CN' && currentPrice ? CHINA : undefined }
}

export const formatPrice = (price: number, decimals = 2) => (price === 0 ? 'FREE' : `¥${price.toFixed(decimals)}`)
