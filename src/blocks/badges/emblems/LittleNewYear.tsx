import { Picture } from './canvas'

/** The broom that sweeps the old year out, and sweets for the kitchen god. */
export const LittleNewYear = () => (
  <Picture inks={['gold', 'red', 'jade', 'paper']}>
    {({ gold, red, jade, paper }) => (
      <>
        <g transform="rotate(38 32 32)">
          <rect x="29.8" y="-8" width="4.4" height="38" rx="2.2" fill={jade} />
          <path d="M29.8 3h4.4m-4.4 11h4.4" stroke="#2a6a50" strokeWidth="1.2" />
          <path d="M27 28h10c2 10 8 17 11 28-5 4-27 4-32 0 3-11 9-18 11-28Z" fill={gold} />
          <path
            d="M30 36 24 57m7-21-2 22m3-22v22m1-22 3 22m-2-22 7 20"
            stroke="#b97b3a"
            strokeWidth="1.2"
            strokeLinecap="round"
          />
          <path d="M26 27h12l1.5 8h-15Z" fill={red} />
          <path d="M25.5 31h13" stroke="#fae6ae" strokeWidth="1.3" />
        </g>
        <Sweet x={54} y={43} size={7} ink={paper} />
        <Sweet x={45} y={52} size={9} ink={paper} />
        <path
          d="m12 12 1.5 4 4 1.5-4 1.5L12 23l-1.5-4-4-1.5 4-1.5Zm12-8 1 2.5 2.5 1-2.5 1-1 2.5-1-2.5-2.5-1 2.5-1Z"
          fill={gold}
        />
      </>
    )}
  </Picture>
)

type SweetProps = { x: number; y: number; size: number; ink: string }

/** Malt sugar in the form of a melon. */
const Sweet = ({ x, y, size, ink }: SweetProps) => (
  <g transform={`translate(${x} ${y}) scale(${size / 9})`}>
    <circle r="9" fill={ink} />
    <path d="M0-9c-6.5 5-6.5 13 0 18m0-18c6.5 5 6.5 13 0 18M0-9V9" fill="none" stroke="#cda36a" />
    <circle cy="-8.5" r="2" fill="#b97b3a" />
  </g>
)
