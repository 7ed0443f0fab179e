/** Determines the category and publisher of a game. */

import type { DBGame } from './steamGames'

/** Placeholders that sources use in place of a publisher. */
const IGNORED_PUBLISHER_NAMES: ReadonlySet<string> = new Set(['steam', 'unknown', '未知', '未分类', 'n/a', 'na'])

const PUBLISHER_ALIASES: ReadonlyMap<string, string> = new Map([
  ['electronic arts', 'EA'],
  ['ea games', 'EA'],
  ['ubisoft entertainment', 'Ubisoft'],
  ['bethesda softworks', 'Bethesda'],
  ['2k games', '2K'],
  ['capcom co., ltd.', 'Capcom'],
  ['square enix', 'Square Enix'],
  ['bandai namco entertainment', 'Bandai Namco'],
  ['sega', 'SEGA'],
  ['cd projekt red', 'CD PROJEKT RED'],
])

export function normalizePublisher(text: string | undefined): string | undefined {
  const name = text?.replace(/\s+/g, ' ').trim()
  if (!name || IGNORED_PUBLISHER_NAMES.has(name.toLowerCase())) return undefined
  return PUBLISHER_ALIASES.get(name.toLowerCase()) ?? name
}

/** Matches texts that contain a key, even within a word ("rts" in "Hearts"). The first matching rule wins. */
type Rule = readonly [label: string, ...keys: string[]]

const findLabel = (rules: readonly Rule[], text: string) =>
  rules.find(([, ...keys]) => keys.some((key) => text.includes(key)))?.[0]

const getNameText = ({ name, englishName = '' }: DBGame) => `${name} ${englishName}`.toLowerCase()

/** For games without a publisher. "ea" is a part of many words, such as "dream", so it must be between spaces. */
const PUBLISHERS_IN_NAMES: readonly Rule[] = [
  ['Ubisoft', 'ubisoft'],
  ['Bethesda', 'bethesda'],
  ['Valve', 'valve'],
  ['EA', 'electronic arts', ' ea '],
]

export function getGamePublisher(game: DBGame): string {
  const { publishers = [], developers = [], provider } = game
  for (const text of [...publishers, ...developers, provider]) {
    const label = normalizePublisher(text)
    if (label) return label
  }
  return findLabel(PUBLISHERS_IN_NAMES, getNameText(game)) ?? 'Steam'
}

const CATEGORIES_BY_GENRE: readonly Rule[] = [
  ['RPG', 'RPG', '角色扮演'],
  ['动作', 'Action', '动作'],
  ['策略', 'Strategy', '策略'],
  ['模拟', 'Simulation', '模拟'],
  ['冒险', 'Adventure', '冒险'],
  ['独立', 'Indie', '独立'],
  ['休闲', 'Casual', '休闲'],
  ['竞速', 'Racing', '竞速'],
  ['体育', 'Sports', '体育'],
]
const CATEGORIES_BY_TAG: readonly Rule[] = [['多人', 'Multi-player', '多人']]
/** A guess, for games without a known genre or tag. */
const CATEGORIES_IN_NAMES: readonly Rule[] = [
  ['RPG', 'rpg', 'role playing', '角色扮演'],
  ['动作', 'action', '动作'],
  ['策略', 'strategy', '策略', 'rts', 'tactics'],
  ['模拟', 'simulation', '模拟', 'sim'],
  ['冒险', 'adventure', '冒险'],
  ['射击', 'shooter', 'fps', '射击', 'tps'],
  ['解谜', 'puzzle', '解谜'],
  ['体育', 'sports', '体育'],
  ['竞速', 'racing', '竞速'],
  ['恐怖', 'horror', '恐怖'],
  ['格斗', 'fighting', '格斗'],
  ['平台', 'platformer', '平台'],
  ['卡牌', 'card', '卡牌', 'tcg'],
  ['休闲', 'casual', '休闲'],
  ['独立', 'indie', '独立'],
]

export const classifyGameCategory = (game: DBGame): string =>
  findLabel(CATEGORIES_BY_GENRE, (game.genres ?? []).join()) ??
  findLabel(CATEGORIES_BY_TAG, (game.tags ?? []).join()) ??
  findLabel(CATEGORIES_IN_NAMES, getNameText(game)) ??
  '未分类'
