import { askForJson } from './answers'

export type XiangqiMoveRequest = {
  difficulty: 'easy' | 'medium' | 'hard'
  /** All 90 points row by row: black's back row first, each from red's left. */
  board: readonly ({ color: 'r' | 'b'; type: string } | null)[]
  turn: 'r' | 'b'
  moveCount: number
}

export const PLAYING_STYLES = {
  easy: '保守稳健，偶尔犯小错误',
  medium: '平衡攻守，正常水平',
  hard: '积极进攻，高水平发挥',
}

export const buildXiangqiMovePrompt = ({ difficulty, board, turn, moveCount }: XiangqiMoveRequest) => `
你是一个${difficulty}水平的象棋AI专家。

当前棋局信息：
- 当前棋盘状态: ${JSON.stringify(board)}
- 已走步数: ${moveCount}
- 下一步轮到: ${turn === 'r' ? '红方' : '黑方'}
- 当前回合: ${turn}

请分析当前局势，返回最佳走法。

要求：
1. 格式必须严格按照: {"move": "炮二平五", "fen": "新的FEN字符串"}
2. 思考时间: 不超过3秒
3. 策略风格: ${PLAYING_STYLES[difficulty]}

请直接返回JSON格式的走法，不要添加其他说明文字。
`

export const askForXiangqiMove = (request: XiangqiMoveRequest): Promise<string> =>
  askForJson({ prompt: buildXiangqiMovePrompt(request), label: 'AI Xiangqi Error:' })
