import { findChessMove } from './search'

const CROWDED = 'r3k2r/p1ppqpb1/bn2pnp1/3PN3/1p2P3/2N2Q1p/PPPBBPPP/R3K2R w KQkq - 0 1'

export const benchmarks = {
  'chess moves in a crowded position, depth 3': { operations: 1, run: () => findChessMove(CROWDED, 3) },
}
