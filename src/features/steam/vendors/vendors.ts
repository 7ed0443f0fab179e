/** The publishers whose catalogues can be looked up. */

import { SERVICE_URLS } from '@/services/serviceUrls'

export type Vendor = {
  id: string
  name: string
  /** "core" for the large ones, "watch" for those that are followed for one game. */
  tier: 'core' | 'watch'
  /** A game that the publisher is known for. */
  note?: string
  steamSpyDevName: string
  /** Its pages on SteamDB. */
  steamDbLinks: readonly string[]
}

const CORE: readonly [id: string, name: string][] = [
  ['2k', '2K'],
  ['505-games', '505 Games'],
  ['bethesda', 'Bethesda Softworks'],
  ['bilibili', 'bilibili'],
  ['paradox', 'Paradox Interactive'],
  ['rockstar', 'Rockstar Games'],
  ['square-enix', 'Square Enix'],
  ['valve', 'Valve'],
  ['bandai-namco', 'Bandai Namco Entertainment'],
  ['sega', 'SEGA'],
  ['activision', 'Activision'],
  ['warner-bros', 'Warner Bros. Games'],
  ['capcom', 'Capcom'],
  ['xbox-game-studios', 'Xbox Game Studios'],
  ['deep-silver', 'Deep Silver'],
  ['game-science', 'Game Science'],
  ['konami', 'KONAMI'],
  ['playstation-publishing', 'PlayStation Publishing LLC'],
  ['ubisoft', 'Ubisoft'],
  ['electronic-arts', 'Electronic Arts'],
  ['krafton', 'KRAFTON, Inc.'],
  ['cdpr', 'CD PROJEKT RED'],
  ['disney', 'Disney'],
]

const WATCHED: readonly [id: string, name: string, note: string][] = [
  ['11bit', '11 bit studios', '多重人生'],
  ['crystal-dynamics', 'Crystal Dynamics', '古墓丽影'],
  ['eidos', 'Eidos Interactive Corp.', '杀出重围'],
  ['focus', 'Focus Entertainment', '原子之心'],
  ['io-interactive', 'IO Interactive A/S', '杀手'],
  ['kepler', 'Kepler Interactive', '33'],
  ['koei-tecmo', 'KOEI TECMO GAMES CO., LTD.', '仁王'],
  ['quantic-dream', 'Quantic Dream', '底特律'],
  ['bohemia', 'Bohemia Interactive', '武装突袭'],
  ['ci-games', 'CI Games', '狙击手'],
  ['cubegame', '方块游戏(CubeGame)', '仙剑'],
  ['devolver', 'Devolver Digital', '影子武士'],
]

/** Further names of publishers on SteamDB. */
const OTHER_NAMES: Readonly<Record<string, readonly string[]>> = { 'warner-bros': ['WB Games'] }

function toSteamDbLink(name: string): string {
  // SteamDB writes spaces as "+", as `URLSearchParams` does, and not as "%20", as `encodeURIComponent` does.
  const encodedName = new URLSearchParams({ name }).toString().slice('name='.length)
  return `${SERVICE_URLS.steamDb}/publisher/${encodedName}/?displayOnly=Game`
}

const toVendor = (tier: Vendor['tier'], id: string, name: string, note?: string): Vendor => ({
  id,
  name,
  tier,
  note,
  steamSpyDevName: name,
  steamDbLinks: [name, ...(OTHER_NAMES[id] ?? [])].map(toSteamDbLink),
})

export const VENDORS: readonly Vendor[] = [
  ...CORE.map(([id, name]) => toVendor('core', id, name)),
  ...WATCHED.map(([id, name, note]) => toVendor('watch', id, name, note)),
]
