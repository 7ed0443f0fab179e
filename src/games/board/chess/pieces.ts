export type PlacedPiece = {
  /** Stays the same when a piece moves, so that the move is animated. */
  id: number
  /** As in FEN: capitals are white. */
  letter: string
  row: number
  column: number
}

type PieceWithoutId = Omit<PlacedPiece, 'id'>

const readPieces = (fen: string): PieceWithoutId[] =>
  fen
    .split(' ')[0]!
    .replace(/\d/g, (count) => '.'.repeat(Number(count)))
    .split('/')
    .flatMap((letters, row) => [...letters].map((letter, column) => ({ letter, row, column })))
    .filter(({ letter }) => letter !== '.')

/** The pieces of `fen`. Those that stayed are the same objects as in `before`; those that moved keep their ids. */
export function followPieces(before: readonly PlacedPiece[], fen: string): PlacedPiece[] {
  const pieces = readPieces(fen)
  const findSame = <Piece extends PieceWithoutId>(list: readonly Piece[], piece: PieceWithoutId) =>
    list.find(({ letter, row, column }) => letter === piece.letter && row === piece.row && column === piece.column)
  /** Pieces that moved or were captured. */
  const gone = before.filter((piece) => !findSame(pieces, piece))
  let nextId = Math.max(0, ...before.map(({ id }) => id)) + 1
  const placed = pieces.map((piece) => {
    const same = findSame(before, piece)
    if (same) return same
    const moved = gone.find(({ letter }) => letter === piece.letter)
    if (moved) gone.splice(gone.indexOf(moved), 1)
    return { ...piece, id: moved?.id ?? nextId++ }
  })
  // Reordered elements would lose their transitions.
  return placed.sort((first, second) => first.id - second.id)
}

/** SVG paths in a 40 × 40 square. */
export const PIECE_SHAPES: Readonly<Record<string, string>> = {
  p: 'M20 8.5a5.2 5.2 0 0 1 3.2 9.3h2.3v2.9h-2.6c.3 4.4 1.8 7 4.6 9.3v4.5h-15V30c2.8-2.3 4.3-4.9 4.6-9.3h-2.6v-2.9h2.3A5.2 5.2 0 0 1 20 8.5Z',
  r: 'M10.5 7.5h4.6v3h2.6v-3h4.6v3h2.6v-3h4.6v7.3l-3 2.4v10l3 3v4.3h-19v-4.3l3-3v-10l-3-2.4Z',
  n: 'M11.5 34.5v-3.8l3-2.7c-.4-5 4-7.4 4.4-11.2l-4.6 2.3-2.6 3.1-3.7-1.6-.8-3.2 5.6-8.2.5-4.4 3.4 2.5c8.3.4 13 6.3 12.6 15.6-.1 2.3-.5 3.9-1 5.1l2.7 2.7v3.8Z',
  b: 'M20 4.8a2.4 2.4 0 0 1 1.5 4.3c4 3 6.3 6.5 6.3 10.2 0 2.6-1.4 4.6-3.4 5.7l1 4.2 4.1 1.6v3.7h-19v-3.7l4.1-1.6 1-4.2c-2-1.1-3.4-3.1-3.4-5.7 0-3.7 2.3-7.2 6.3-10.2A2.4 2.4 0 0 1 20 4.8Z',
  q: 'M7 10.5l6.2 7.6L15.6 7l4.4 10 4.4-10 2.4 11.1 6.2-7.6-3.6 16.3v2.7l1.6 1.5v3.5H9V31l1.6-1.5v-2.7Z',
  k: 'M18.4 4h3.2v2.9h2.9V10h-2.9v4.1c1.3-1.6 3.2-2.3 5.2-2.3 3.7 0 6.4 2.7 6.4 6.1 0 3.8-3.1 6-4.6 8.9v2.7l1.6 1.5v3.5H9.8V31l1.6-1.5v-2.7c-1.5-2.9-4.6-5.1-4.6-8.9 0-3.4 2.7-6.1 6.4-6.1 2 0 3.9.7 5.2 2.3V10h-2.9V6.900h2.9Z',
}
