import { type HomeLayout, MAX_HOME_SHORTCUTS } from '@/services/catalogue/homeFeatures'

/** Swaps a shortcut with the one above (−1) or below (1). */
export function moveShortcut(layout: HomeLayout, id: string, step: -1 | 1): HomeLayout {
  const from = layout.order.indexOf(id)
  const to = from + step
  if (from < 0 || to < 0 || to >= layout.order.length) return layout
  return { ...layout, order: layout.order.toSpliced(from, 1).toSpliced(to, 0, id) }
}

/** Shows or hides a shortcut. Returns the same object if the maximum number is already visible. */
export function toggleShortcut(layout: HomeLayout, id: string): HomeLayout {
  const { visibleIds } = layout
  if (visibleIds.includes(id)) return { ...layout, visibleIds: visibleIds.filter((each) => each !== id) }
  return visibleIds.length < MAX_HOME_SHORTCUTS ? { ...layout, visibleIds: [...visibleIds, id] } : layout
}

export const showMostShortcuts = (layout: HomeLayout): HomeLayout => ({
  ...layout,
  visibleIds: layout.order.slice(0, MAX_HOME_SHORTCUTS),
})
