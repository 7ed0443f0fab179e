import { askForJson } from './answers'
import { PLAYING_STYLES } from './xiangqiMove'

export type ChessMoveRequest = { fen: string; difficulty: 'easy' | 'medium' | 'hard' }

/** Names of the side to move, by the second field of a FEN. */
const SIDES: Readonly<Record<string, string>> = { w: '白方', b: '黑方' }

export function buildChessMovePrompt({ fen, difficulty }: ChessMoveRequest): string {
  const side = SIDES[fen.split(' ')[1]!]
  return `
你是一个${difficulty}水平的国际象棋AI专家。

当前棋局信息：
- 当前 FEN: ${fen}
- 下一步轮到: ${side}

请分析当前局势，为 ${side} 返回最佳走法。

要求：
1. 格式必须严格按照 JSON: {"move": "e4", "explanation": "控制中心并为象开路"}
2. 走法必须使用标准代数记谱法 (SAN)，例如 "e4", "Nf3", "O-O", "exd5" 等。
3. 思考时间: 不超过3秒。
4. 策略风格: ${PLAYING_STYLES[difficulty]}

请直接返回JSON格式的走法，不要添加其他说明文字。
`
}

export const askForChessMove = (request: ChessMoveRequest): Promise<string> =>
  askForJson({ prompt: buildChessMovePrompt(request), label: 'AI Service call failed:' })
