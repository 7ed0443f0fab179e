import type { STEAM_REGIONS } from '@/services/steam/regions'
import type { DBGame } from '@/services/steam/steamGames'

export type Region = 'CN' | (typeof STEAM_REGIONS)[number]['code']

export const CHINA = '中国区'

/**
 * The price of a game in a region. If it is unknown there, returns the Chinese price, with a `note` for the user. Games
 * that are free in China (0) need no note, as they are free everywhere. In other regions, a price of 0 is unknown.
 */
export function getRegionPrice({ currentPrice, prices }: DBGame, region: Region) {
  const abroad = region === 'CN' ? undefined : prices?.find(({ code }) => code === region)?.cny
  if (abroad) return { price: abroad, isChinese: false }
  return { price: currentPrice, isChinese: true, note: region !== 'CN' && currentPrice ? CHINA : undefined }
}

export const formatPrice = (price: number, decimals = 2) => (price === 0 ? 'FREE' : `¥${price.toFixed(decimals)}`)
