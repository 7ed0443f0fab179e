import { Picture } from './canvas'

/** The broom that sweeps the old year out, and sweets for the kitchen god. */
export const LittleNewYear = () => (
  <Picture inks={['gold', 'red', 'jade']}>
    {({ gold, red, jade }) => (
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
        <Sweet x={43} y={50} ink={gold} />
        <Sweet x={54.5} y={50} ink={gold} />
        <Sweet x={48.7} y={43} ink={gold} />
        <path d="M34 53h29c-1 5-4.5 7-8.5 7.5V62h-12v-1.5c-4-.5-7.5-2.5-8.5-7.5Z" fill={red} />
        <path d="M35.5 55h26" stroke="#fae6ae" strokeWidth="1.2" />
        <path
          d="m12 12 1.5 4 4 1.5-4 1.5L12 23l-1.5-4-4-1.5 4-1.5Zm12-8 1 2.5 2.5 1-2.5 1-1 2.5-1-2.5-2.5-1 2.5-1Z"
          fill={gold}
        />
      </>
    )}
  </Picture>
)

type SweetProps = { x: number; y: number; ink: string }

/** A ball of malt sugar with sesame. */
const Sweet = ({ x, y, ink }: SweetProps) => (
  <g transform={`translate(${x} ${y})`}>
    <circle r="6.5" fill={ink} stroke="#a9692f" strokeWidth="0.7" />
    <circle cx="-2.2" cy="-2.6" r="1.5" fill="#fffaf0" />
    <path d="M1-3l1 1M-1 .5l1 1M3 .5l-.5 1.3" stroke="#8a5424" strokeLinecap="round" />
  </g>
)
