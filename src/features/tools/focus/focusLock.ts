/**
 * '1' while a phase of the focus clock runs, otherwise '0'. The navigation also reads it, but must not load the clock.
 */
export const FOCUS_LOCK_KEY = 'solvane_focus_lock'
