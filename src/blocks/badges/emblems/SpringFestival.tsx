import { Picture } from './canvas'

/** A red envelope closed with a coin, and plum blossoms. */
export const SpringFestival = () => (
  <Picture inks={['red', 'gold', 'rose']} glows>
    {({ red, gold, rose }) => (
      <>
        <g transform="rotate(-9 32 32)">
          <rect x="15" y="7" width="34" height="50" rx="5" fill={red} />
          <path d="M15 12a5 5 0 0 1 5-5h24a5 5 0 0 1 5 5v5Q32 33 15 17Z" fill="#f9a384" />
          <path d="M15 16v2q17 16 34 0v-2q-17 16-34 0Z" fill="#fae6ae" />
          <circle cx="32" cy="25" r="8.5" fill={gold} />
          <circle cx="32" cy="25" r="6.2" fill="none" stroke="#a8662a" strokeWidth="1" />
          <path d="M29.5 22.5h5v5h-5Z" fill="#b23325" />
        </g>
        <Blossom x={47} y={46} size={10} petals={rose} />
        <Blossom x={31} y={53} size={6.5} petals={rose} />
      </>
    )}
  </Picture>
)

type BlossomProps = { x: number; y: number; size: number; petals: string }

const Blossom = ({ x, y, size, petals }: BlossomProps) => (
  <g transform={`translate(${x} ${y}) scale(${size / 10})`}>
    {[0, 72, 144, 216, 288].map((angle) => (
      <circle key={angle} cy="-5.3" r="4.6" fill={petals} transform={`rotate(${angle})`} />
    ))}
    <circle r="2.6" fill="#fae6ae" />
  </g>
)
