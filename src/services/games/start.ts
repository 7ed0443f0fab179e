import './achievementManager'
import { gameProgression } from './gameProgression'

/**
 * Counts what games report from the first moment on. Achievements hear of a finished game before the recorder of
 * points and levels does, and both before any screen.
 */
export const startGameRecords = () => gameProgression.init()
