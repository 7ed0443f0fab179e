import '@/utils/polyfills'
import { pickGomokuMove } from '@/games/board/gomoku/gomokuAi'
import type { GomokuReply, GomokuRequest } from '@/games/board/gomoku/gomokuController'
import { handleRequests } from './handleRequests'

handleRequests(
  ({ board, difficulty, colour }: GomokuRequest): GomokuReply => ({ move: pickGomokuMove(board, difficulty, colour) }),
)
