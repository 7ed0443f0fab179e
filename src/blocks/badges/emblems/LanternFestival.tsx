import { Picture } from './canvas'

/** A red lantern, and a bowl of sweet rice balls. */
export const LanternFestival = () => (
  <Picture inks={['red', 'gold', 'paper', 'jade']}>
    {({ red, gold, paper, jade }) => (
      <>
        <path d="M27 1v6m0 36v9" stroke="#fae6ae" strokeWidth="2" strokeLinecap="round" />
        <ellipse cx="27" cy="25" rx="23" ry="17.5" fill={red} />
        <ellipse cx="27" cy="25" rx="14" ry="17.5" fill="#f7a37f" opacity="0.55" />
        <ellipse cx="27" cy="25" rx="5.5" ry="17.5" fill="#fbd596" opacity="0.7" />
        <rect x="18" y="5" width="18" height="5" rx="2" fill={gold} />
        <rect x="18" y="40" width="18" height="5" rx="2" fill={gold} />
        <path d="M24 50h6l1.5 13h-9Z" fill={red} />
        <g stroke="#cbbc9f" strokeWidth="0.7">
          <circle cx="38" cy="45" r="6.5" fill={paper} />
          <circle cx="53" cy="45" r="6.5" fill={paper} />
          <circle cx="45.5" cy="42" r="7" fill={paper} />
        </g>
        <path d="M29 47h33c0 7-4 12-10 13.5V62H39v-1.5C33 59 29 54 29 47Z" fill={jade} />
        <path d="M31 50.5h29M36 57.5h19" stroke="#dff3e8" strokeWidth="1.3" />
      </>
    )}
  </Picture>
)
