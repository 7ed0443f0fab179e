import { Picture } from './canvas'

/** The rabbit in the full moon, under an osmanthus twig. */
export const MidAutumn = () => (
  <Picture inks={['gold', 'paper', 'jade', 'straw', 'rose']}>
    {({ gold, paper, jade, straw, rose }) => (
      <>
        <circle cx="32" cy="31" r="28" fill={gold} />
        <circle cx="19" cy="20" r="4" fill="#e0b566" opacity="0.5" />
        <circle cx="13" cy="33" r="2.5" fill="#d8aa5a" opacity="0.5" />
        <circle cx="49" cy="38" r="4.5" fill="#c08a3a" opacity="0.4" />
        <path
          d="M62 4C52 3 46 7 42 13M52 6.5c-1 4 0 8 3 12"
          fill="none"
          stroke="#7a5a34"
          strokeWidth="1.6"
          strokeLinecap="round"
        />
        <path
          d="M44 10c-7-2-12 1-14 6 6 2 12 0 14-6Zm8 2c-6 3-7 8-5 13 5-2 8-7 5-13Zm3 6c-1 5 1 9 6 11 2-5 0-9-6-11Z"
          fill={jade}
        />
        <path d="M28 29C23 26 19 18 21 10c5 3 9 10 10 17Z" fill={paper} />
        <path d="M31 28c-1-7 1-14 6-18 3 6 2 14-2 20Z" fill={paper} />
        <path d="M26 24c-2-3-3-6-3-9 3 3 5 6 6 10Z" fill={rose} />
        <path
          d="M22 36c0-6 4-10 9-10s9 3 9 9c6 3 9 9 9 15 0 6-4 9-10 9H24c-4 0-5-4-2-6 1-3 1-7 2-10-1-1-2-4-2-7Z"
          fill={paper}
        />
        <circle cx="27.5" cy="34" r="1.5" fill="#0c1517" />
        <circle cx="49" cy="54" r="4" fill={paper} />
        <path d="M41 44c-6 0-9 4-9 9" fill="none" stroke="#c9bb9f" strokeWidth="1.3" strokeLinecap="round" />
        <path
          d="M17 43.9A3 3 0 0 1 22.1 45.5A3 3 0 0 1 25.2 49.8A3 3 0 0 1 25.2 55.2A3 3 0 0 1 22.1 59.5A3 3 0 0 1 17 61.1A3 3 0 0 1 11.9 59.5A3 3 0 0 1 8.8 55.2A3 3 0 0 1 8.8 49.8A3 3 0 0 1 11.9 45.5A3 3 0 0 1 17 43.9Z"
          fill={straw}
        />
        <circle cx="17" cy="52.5" r="6.8" fill="none" stroke="#f9dfb0" strokeWidth="1.2" />
        <path
          d="M17 47.5q3 2.5 0 5-3-2.5 0-5Zm0 10q-3-2.5 0-5 3 2.5 0 5Zm5-5q-2.5 3-5 0 2.5-3 5 0Zm-10 0q2.5-3 5 0-2.5 3-5 0Z"
          fill="#f9dfb0"
        />
      </>
    )}
  </Picture>
)
