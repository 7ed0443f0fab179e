/*
 * Draws the emblem as layered SVG shapes, where later elements cover earlier ones. The stem and
 * leaves come first, then four rings from `Petals`, from the longest petals to the shortest, so
 * that each ring leaves the tips of the one behind it visible. The berries come last, on top of
 * the stem.
 */
import { Picture } from './canvas'

/** A chrysanthemum, with the red berries of dogwood. */
export const DoubleNinth = () => (
  <Picture inks={['gold', 'straw', 'jade', 'red']}>
    {({ gold, straw, jade, red }) => (
      <>
        <path d="M34 40c2 10 0 16-5 23" fill="none" stroke="#388468" strokeWidth="3" strokeLinecap="round" />
        <path d="M31 57c-6 4-14 4-21-1 3-1 4-2 5-4 3 0 4-1 6-3 5 1 9 4 10 8Z" fill={jade} />
        <path d="M34 55c4-6 10-9 18-8-1 2-1 4 0 6-3 1-4 2-5 4-5 2-9 1-13-2Z" fill={jade} />
        <Petals count={16} length={26} width={4.2} ink={straw} />
        <Petals count={14} length={20} width={4} ink={gold} turn={13} />
        <Petals count={10} length={13} width={3.6} ink={straw} turn={5} />
        <Petals count={8} length={8.5} width={3} ink={gold} />
        <path d="M43 56q7-6 17 0M47 54q3 3 5 5" fill="none" stroke="#388468" strokeWidth="1.5" />
        <circle cx="54" cy="50" r="4" fill={red} />
        <circle cx="60" cy="56" r="3.5" fill={red} />
        <circle cx="52" cy="58.5" r="4" fill={red} />
      </>
    )}
  </Picture>
)

/**
 * `width` is the sideways offset of the curve's control points, not the drawn width: a petal spans
 * 1.5 times as much, so 4.2 gives 6.3 units. `turn` is in degrees and shifts a whole ring, so that
 * its petals don't line up with those behind.
 */
type PetalsProps = { count: number; length: number; width: number; ink: string; turn?: number }

/** One ring of the blossom. */
const Petals = ({ count, length, width, ink, turn = 0 }: PetalsProps) =>
  Array.from({ length: count }, (_, index) => (
    <path
      key={index}
      d={`M0 0C${-width} ${-length / 2} ${-width} ${-length} 0 ${-length}S${width} ${-length / 2} 0 0Z`}
      fill={ink}
      transform={`translate(31 28) rotate(${turn + (index * 360) / count})`}
    />
  ))
