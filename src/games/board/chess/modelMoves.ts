/** Moves of the user's AI model, which names them in notation such as Nf3. */

import { parseJson } from '@/platform/storedValue'
import { aiService } from '@/services/ai/aiService'
import { hasKey } from '@/services/ai/models'
import { askListening } from '@/services/prompts/answers'
import { askForChessMove } from '@/services/prompts/chessMove'
import type { ChessQuestion } from './opponent'
import { playChessMove } from './rules'
import type { ChessMove } from './search'

const MODEL_TIMEOUTS_MS = { easy: 3000, medium: 5000, hard: 5000 }
const CACHE_SIZE = 20
const CACHE_MS = 120_000
/** Caches the model's recent moves, for positions that come back after an undo. */
const recent = new Map<string, { move: ChessMove; at: number }>()

/** Asks the user's AI model. `undefined` if it has no API key, fails, times out or names no legal move. */
export async function askModelForChessMove({ fen, difficulty }: ChessQuestion): Promise<ChessMove | undefined> {
  const key = `${fen}_${difficulty}`
  const cached = recent.get(key)
  if (cached && Date.now() - cached.at < CACHE_MS) return cached.move
  if (!hasKey(aiService.getCurrentModel())) return
  try {
    const signal = AbortSignal.timeout(MODEL_TIMEOUTS_MS[difficulty])
    const move = findMoveInText(fen, await askListening({ signal }, () => askForChessMove({ fen, difficulty })))
    if (!move) return
    const [oldest] = recent.keys()
    if (recent.size >= CACHE_SIZE) recent.delete(oldest!)
    recent.set(key, { move, at: Date.now() })
    return move
  } catch (error) {
    console.warn('Chess AI request failed:', error)
  }
}

/** The first legal move in the `move` field of a JSON answer or, without that field, anywhere in the text. */
export function findMoveInText(fen: string, answer: string): ChessMove | undefined {
  const json = parseJson(answer.match(/\{[^}]+\}/)?.[0]) as { move?: unknown } | undefined
  const text = String(json?.move ?? answer)
  // Words such as Nxe5, e8=Q+ and O-O.
  for (const word of text.match(/[\w=+#-]+/g) ?? []) {
    const played = playChessMove(fen, word)
    if (played) return { from: played.from, to: played.to, promotion: played.promotion }
  }
}
