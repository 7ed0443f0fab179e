import '@/utils/polyfills'
import type { GomokuReply, GomokuRequest } from '@/games/board/gomoku/controller'
import { pickGomokuMove } from '@/games/board/gomoku/search'
import { handleRequests } from './handleRequests'

handleRequests(
  ({ board, difficulty, colour }: GomokuRequest): GomokuReply => ({ move: pickGomokuMove(board, difficulty, colour) }),
)
