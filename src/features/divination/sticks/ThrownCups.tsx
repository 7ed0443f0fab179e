import { CUP_FACE_NAMES, type Cups, FLAT, STANDING } from './cupThrows'
import './ritual.css'

/** Draws three wooden crescents: plain for the flat side, with a ridge for the round one, upright if standing. */
export const ThrownCups = ({ cups, isInAir }: { cups: Cups; isInAir: boolean }) => (
  <ol className={`mx-auto grid max-w-64 grid-cols-3 gap-6 ${isInAir ? 'tossed' : ''}`}>
    {cups.map((face, index) => (
      <li key={index} className="text-center text-small text-soft">
        <svg
          viewBox="0 0 68 68"
          className={`block w-full stroke-gold ${face === STANDING ? 'rotate-90' : ''}`}
          strokeWidth="1.5"
          strokeLinejoin="round"
          strokeLinecap="round"
          aria-hidden
        >
          <path
            d="M4 46C8 10 60 10 64 46 48 34 20 34 4 46Z"
            className={face === FLAT ? 'fill-surface' : 'fill-gold/25'}
          />
          {face !== FLAT && <path d="M14 36C22 22 46 22 54 36" fill="none" />}
        </svg>
        <span className={isInAir ? 'invisible' : ''}>{CUP_FACE_NAMES[face]}</span>
      </li>
    ))}
  </ol>
)
