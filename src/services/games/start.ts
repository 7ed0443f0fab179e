import './achievementManager'
import { gameProgression } from './gameProgression'

/**
 * Starts counting game events. The order matters: the import above subscribes the achievements, which handle a finished
 * game before its points are recorded, and both happen before any screen handles it.
 */
export const startGameRecords = () => gameProgression.init()
