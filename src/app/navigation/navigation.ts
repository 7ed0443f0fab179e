/** The whole navigation state and its reducer. */

import type { DayEvent } from '@/utils/calendar/dayEvents'

/**
 * In the order of the navigation bar: 首页, 健康, 休闲, 疗愈, 用户. `TRENDS` is the tab with the games, and `MORE` the one with
 * the user's pages.
 */
export type Tab = 'HOME' | 'HEALTH' | 'TRENDS' | 'HEALING' | 'MORE'

export type OpenScreen = {
  id: string
  /** The React key. A new one resets the screen. */
  key: number
  /** Not validated yet; `readParams` of the screen's row does it. */
  params?: unknown
}
/** A request to open a page of the user tab, such as its settings. `count` distinguishes repeated requests. */
type TabRequest = { value?: string; count: number }

export type Navigation = {
  tab: Tab
  /** Only the last one is visible. */
  stack: OpenScreen[]
  /** Counts all screens opened so far; the source of their keys. */
  openings: number
  userPage: TabRequest
  gameId?: string
  /**
   * The plan and the event last chosen on the home tab. They stay when their screens close, so these show the same if
   * the search opens them.
   */
  regimenPlanId?: string
  dayEvent?: DayEvent
  drawerOpen: boolean
  searchOpen: boolean
}

export type NavigationAction =
  | { type: 'push'; id: string; params?: unknown }
  | { type: 'pop' }
  | { type: 'home' }
  | { type: 'leaveFor'; id: string }
  | { type: 'tab'; tab: Tab }
  | { type: 'healing'; id: string }
  | { type: 'game'; id: string }
  | { type: 'userPage'; page: string }
  | { type: 'finishTest'; resultId?: string }
  | { type: 'openFromHome'; id: string; regimenPlanId?: string; dayEvent?: DayEvent }
  | { type: 'show'; change: LayerChange }

/** Layers that open and close independently of the stack. */
export type LayerChange = Partial<Pick<Navigation, 'gameId' | 'drawerOpen' | 'searchOpen'>>

export const START: Navigation = {
  tab: 'HOME',
  stack: [],
  openings: 0,
  userPage: { count: 0 },
  drawerOpen: false,
  searchOpen: false,
}

export const getTopId = ({ stack }: Navigation) => stack.at(-1)?.id

export function navigate(state: Navigation, action: NavigationAction): Navigation {
  switch (action.type) {
    case 'push':
      return push(state, action.id, action.params)
    case 'pop':
      return { ...state, stack: state.stack.slice(0, -1) }
    case 'leaveFor':
      return push(navigate(state, { type: 'pop' }), action.id)
    case 'home':
      return { ...state, stack: [], tab: 'HOME' }
    case 'tab':
      return chooseTab(state, action.tab)
    case 'healing':
      return push(chooseTab(state, 'HEALING'), action.id)
    case 'game':
      return { ...chooseTab(state, 'TRENDS'), gameId: action.id }
    case 'userPage':
      return {
        ...chooseTab(state, 'MORE'),
        userPage: { value: action.page, count: state.userPage.count + 1 },
      }
    case 'finishTest':
      return finishTest(state, action.resultId)
    case 'openFromHome': {
      const { id, type: _type, ...choice } = action
      return push({ ...state, ...choice }, id)
    }
    case 'show':
      return { ...state, ...action.change }
  }
}

/** Each open screen has an entry in the browser's history, which is limited to 50. */
const MAX_SCREENS = 30

/** Opens a screen on top. If it is already there, it is only opened again for different parameters. */
function push(state: Navigation, id: string, params?: unknown): Navigation {
  const top = state.stack.at(-1)
  const isOpen = top?.id === id
  if (isOpen && (params === undefined || JSON.stringify(params) === JSON.stringify(top.params))) return state
  const openings = state.openings + 1
  const below = isOpen ? state.stack.slice(0, -1) : state.stack
  return { ...state, openings, stack: [...below, { id, key: openings, params }].slice(-MAX_SCREENS) }
}

const chooseTab = (state: Navigation, tab: Tab): Navigation => ({
  ...state,
  tab,
  stack: [],
  drawerOpen: false,
  searchOpen: false,
  gameId: undefined,
  // Clears the last request, so that the user tab opens on its default page next time.
  userPage: { count: state.userPage.count },
})

/** The finished test stays below its result, with a new key: it is reset when the user returns to it. */
function finishTest(state: Navigation, resultId?: string): Navigation {
  const openings = state.openings + 1
  const stack = state.stack.map((each, index) => (index === state.stack.length - 1 ? { ...each, key: openings } : each))
  const next = { ...state, openings, stack }
  return resultId ? push(next, resultId) : next
}
