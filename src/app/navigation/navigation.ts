import type { DayEvent } from '@/utils/calendar/dayEvents'

/** Where the person is: the tab, the open overlays and what was asked of a tab. */

export type Tab = 'HOME' | 'HEALTH' | 'TRENDS' | 'HEALING' | 'MORE'

export type OpenScreen = {
  id: string
  /** Tells two openings of one id apart; a new key starts the screen anew. */
  key: number
  /** As the opener handed them over; the screen's row reads them. */
  params?: unknown
}
/** Something asked of a tab, such as its settings page. It counts once, each time it is made. */
type TabRequest = { value?: string; count: number }

export type Navigation = {
  tab: Tab
  /** The last one is the top, and the only one shown. */
  stack: OpenScreen[]
  openings: number
  moreCategory: TabRequest
  gameId?: string
  /** What the cards of the home tab chose last. */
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
  | { type: 'more'; category: string }
  | { type: 'finishTest'; resultId?: string }
  | { type: 'openFromHome'; id: string; regimenPlanId?: string; dayEvent?: DayEvent }
  | { type: 'show'; change: LayerChange }

/** Layers that open and close by themselves. */
export type LayerChange = Partial<Pick<Navigation, 'gameId' | 'drawerOpen' | 'searchOpen'>>

export const START: Navigation = {
  tab: 'HOME',
  stack: [],
  openings: 0,
  moreCategory: { count: 0 },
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
    case 'more':
      return {
        ...chooseTab(state, 'MORE'),
        moreCategory: { value: action.category, count: state.moreCategory.count + 1 },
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

/** Browsers keep 50 entries of history, and each screen has one. */
const MAX_SCREENS = 30

/** Opens a screen on top. The one that is there already stays, unless it is asked for with other parameters. */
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
  // A request that was served is over: the next visit of the tab begins as usual.
  moreCategory: { count: state.moreCategory.count },
})

/** The finished test stays below its result and starts anew when the person comes back to it. */
function finishTest(state: Navigation, resultId?: string): Navigation {
  const openings = state.openings + 1
  const stack = state.stack.map((each, index) => (index === state.stack.length - 1 ? { ...each, key: openings } : each))
  const next = { ...state, openings, stack }
  return resultId ? push(next, resultId) : next
}
