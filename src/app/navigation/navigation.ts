import type { DayEvent } from '@/utils/calendar/dayEvents'

/** Where the person is: the tab, the open overlays and what was asked of a tab. */

export type Tab = 'HOME' | 'HEALTH' | 'TRENDS' | 'HEALING' | 'MORE'
export type OverlayParams = Record<string, unknown>

export type OpenOverlay = {
  id: string
  /** Tells two openings of one id apart; a new key starts the screen anew. */
  key: number
  params: OverlayParams
}
/** Something asked of a tab, such as its settings page. It counts once, each time it is made. */
type TabRequest = { value?: string; count: number }

export type Navigation = {
  tab: Tab
  /** The last one is the top, and the only one shown. */
  stack: OpenOverlay[]
  /** Parameters wait for the next time that their id becomes the top. */
  pendingParams: Record<string, OverlayParams>
  openings: number
  healingSubView: TabRequest
  healingFullscreen: boolean
  moreCategory: TabRequest
  gameId?: string
  /** What the cards of the home tab chose last. */
  regimenPlanId?: string
  dayEvent?: DayEvent
  drawerOpen: boolean
  searchOpen: boolean
}

export type NavigationAction =
  | { type: 'push'; id: string; params?: OverlayParams }
  | { type: 'pop' }
  | { type: 'home' }
  | { type: 'tab'; tab: Tab }
  | { type: 'healing'; subView: string }
  | { type: 'more'; category: string }
  | { type: 'finishTest'; resultId?: string }
  | { type: 'openFromHome'; id: string; regimenPlanId?: string; dayEvent?: DayEvent }
  | { type: 'show'; change: LayerChange }

/** Layers that open and close by themselves. */
export type LayerChange = Partial<Pick<Navigation, 'gameId' | 'drawerOpen' | 'searchOpen' | 'healingFullscreen'>>

export const START: Navigation = {
  tab: 'HOME',
  stack: [],
  pendingParams: {},
  openings: 0,
  healingSubView: { count: 0 },
  healingFullscreen: false,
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
      return handOverParams({ ...state, stack: state.stack.slice(0, -1) })
    case 'home':
      return { ...state, stack: [], tab: 'HOME', healingFullscreen: false }
    case 'tab':
      return chooseTab(state, action.tab)
    case 'healing':
      return { ...chooseTab(state, 'HEALING'), healingSubView: ask(state.healingSubView, action.subView) }
    case 'more':
      return { ...chooseTab(state, 'MORE'), moreCategory: ask(state.moreCategory, action.category) }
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

function push(state: Navigation, id: string, params?: OverlayParams): Navigation {
  const pendingParams = params ? { ...state.pendingParams, [id]: params } : state.pendingParams
  if (getTopId(state) === id) return { ...state, pendingParams }
  const openings = state.openings + 1
  return handOverParams({
    ...state,
    pendingParams,
    openings,
    stack: [...state.stack, { id, key: openings, params: {} }],
  })
}

/** The new top gets what waits for it, once; whatever an earlier opening was given is spent. */
function handOverParams(state: Navigation): Navigation {
  const top = state.stack.at(-1)
  if (!top) return state
  const { [top.id]: params = {}, ...pendingParams } = state.pendingParams
  return { ...state, pendingParams, stack: [...state.stack.slice(0, -1), { ...top, params }] }
}

const ask = ({ count }: TabRequest, value?: string): TabRequest => ({ value, count: count + 1 })

const chooseTab = (state: Navigation, tab: Tab): Navigation => ({
  ...state,
  tab,
  stack: [],
  drawerOpen: false,
  healingFullscreen: tab === 'HEALING' && state.healingFullscreen,
  // A request that was served is over: the next visit of the tab begins as usual.
  healingSubView: { count: state.healingSubView.count },
  moreCategory: { count: state.moreCategory.count },
})

/** The finished test stays below its result and starts anew when the person comes back to it. */
function finishTest(state: Navigation, resultId?: string): Navigation {
  const openings = state.openings + 1
  const stack = state.stack.map((each, index) =>
    index === state.stack.length - 1 ? { ...each, key: openings, params: {} } : each,
  )
  const next = { ...state, openings, stack }
  return resultId ? push(next, resultId) : next
}
