/**
 * Maps ids of menu entries, home shortcuts and search results to screens. Menus and shortcuts open no other ids. These
 * are not read from the overlay table, which is not part of the first load, and has screens that only others open.
 */

import type { OverlayId } from '@/services/windowEvents'
import type { NavigationAction } from './navigation'

/** Screens that open under their own id, in alphabetical order. */
export const MENU_SCREENS: ReadonlySet<string> = new Set<OverlayId>([
  'agent_chat',
  'ai_test',
  'almanac',
  'bazi',
  'biorhythm',
  'birth_chart',
  'body_metrics',
  'caishen_page',
  'chakra_energy',
  'chakra_guidance',
  'chess_arena',
  'chinese_zodiac',
  'chronic_prevention',
  'crystal_healing',
  'daily_card',
  'diet_log',
  'dietary_health',
  'dress',
  'energy_boost',
  'exercise_tracking',
  'fengshui',
  'finance',
  'fishing',
  'focus_clock',
  'food_encyclopedia',
  'gomoku',
  'habit',
  'home_cooking',
  'human_numerology',
  'life_atlas',
  'lucky_direction',
  'maya_energy',
  'meditation_healing',
  'meridian_clock',
  'mood_color',
  'mood_diary',
  'mood_health',
  'nutrient_elements',
  'nutrition_pk',
  'nutrition_query',
  'nutrition_ranking',
  'parents_corner',
  'password',
  'period_helper',
  'psychology_center',
  'psychology_knowledge',
  'reading',
  'shuaibei',
  'ssh_terminal',
  'sudoku',
  'takashima_divination',
  'tarot',
  'tasks',
  'tea_drink',
  'thirty_six_palaces',
  'tiebanshenshu',
  'time_aware',
  'trends_old',
  'two_factor',
  'zhenyu_mingli',
  'ziwei_palace',
  'zodiac_fortune',
])
const ALIASES: Record<string, OverlayId> = {
  active_life_atlas: 'life_atlas',
  fortune: 'horoscope',
  zodiac: 'horoscope',
  eight_characters: 'bazi_monthly',
  purple_palace: 'ziwei_palace',
}
/** Pages that open over the healing tab, so that back leads there. */
const HEALING_PAGES: ReadonlySet<string> = new Set<OverlayId>(['totem_guardian', 'flower_healing', 'lucky_wisdom'])

/** Pages of the user tab that the search can open. */
const USER_PAGES: Record<string, string> = {
  energy_dashboard: 'DASHBOARD',
  user_profile: 'USER',
  data_centre: 'DATA',
  knowledge_base: 'DATA/knowledge',
  saved_answers: 'DATA/saved',
  agent_manager: 'DATA/agents',
}

/** Games that are not in the overlay table. They open over the leisure tab, so that back leads there. */
const GAMES = new Set(['snake', 'game2048', 'aircraft_battle', 'cyber_cricket'])

/** The action for a search result. Unlike menus, the search can open every screen. */
export function findSearchedPlace(id: string): NavigationAction {
  if (Object.hasOwn(USER_PAGES, id)) return { type: 'userPage', page: USER_PAGES[id]! }
  if (GAMES.has(id)) return { type: 'game', id }
  return findFeatureAction(id) ?? { type: 'push', id }
}

/** The action for a menu entry or home shortcut; `undefined` if its id is not listed here. */
export function findFeatureAction(id: string): NavigationAction | undefined {
  if (MENU_SCREENS.has(id)) return { type: 'push', id }
  if (Object.hasOwn(ALIASES, id)) return { type: 'push', id: ALIASES[id]! }
  if (HEALING_PAGES.has(id)) return { type: 'healing', id }
  if (id === 'settings') return { type: 'userPage', page: 'SETTINGS' }
  return undefined
}
