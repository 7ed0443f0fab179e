/**
 * Maps ids of menu entries, home shortcuts and search results to screens. Menus and shortcuts open no other ids. These
 * are not read from the overlay table, which is not part of the first load, and has screens that only others open.
 */

import type { NavigationAction } from './navigation'

export const OVERLAY_IDS: ReadonlySet<string> = new Set(
  `fengshui tarot biorhythm dress time_aware finance dietary_health diet_log tea_drink life_atlas habit two_factor
  password reading agent_chat tasks focus_clock meditation_healing daily_card almanac birth_chart bazi ziwei_palace
  thirty_six_palaces meridian_clock body_metrics psychology_center psychology_knowledge zodiac_fortune
  takashima_divination tiebanshenshu mood_diary mood_health period_helper fishing chess_arena ai_test mood_color
  maya_energy chakra_energy chakra_guidance crystal_healing chinese_zodiac shuaibei human_numerology lucky_direction
  home_cooking sudoku gomoku trends_old energy_boost parents_corner ssh_terminal exercise_tracking nutrition_query
  nutrition_pk nutrition_ranking chronic_prevention food_encyclopedia nutrient_elements zhenyu_mingli
  caishen_page`.split(/\s+/),
)
const ALIASES: Record<string, string> = {
  active_life_atlas: 'life_atlas',
  fortune: 'horoscope',
  zodiac: 'horoscope',
  eight_characters: 'bazi_monthly',
  purple_palace: 'ziwei_palace',
}
/** Pages that open over the healing tab, so that back leads there. */
const HEALING_PAGES = new Set(['totem_guardian', 'flower_healing', 'lucky_wisdom'])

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
  if (Object.hasOwn(USER_PAGES, id)) return { type: 'more', category: USER_PAGES[id]! }
  if (GAMES.has(id)) return { type: 'game', id }
  return findFeatureAction(id) ?? { type: 'push', id }
}

/** The action for a menu entry or home shortcut; `undefined` if its id is not listed here. */
export function findFeatureAction(id: string): NavigationAction | undefined {
  if (OVERLAY_IDS.has(id)) return { type: 'push', id }
  if (Object.hasOwn(ALIASES, id)) return { type: 'push', id: ALIASES[id]! }
  if (HEALING_PAGES.has(id)) return { type: 'healing', id }
  if (id === 'settings') return { type: 'more', category: 'SETTINGS' }
  return undefined
}
