import { Mirrored, Picture } from './canvas'

/** A lotus lamp that floats down the river. */
export const GhostFestival = () => (
  <Picture inks={['rose', 'gold', 'paper', 'azure', 'jade']} glows>
    {({ rose, gold, paper, azure, jade }) => (
      <>
        <ellipse cx="32" cy="53" rx="27" ry="8" fill={azure} />
        <path d="M14 54h36M22 58h20" stroke="#d3e7fb" strokeWidth="1.3" strokeLinecap="round" />
        <ellipse cx="32" cy="49" rx="21" ry="4.5" fill={jade} />
        <path d="M32 3c7 9 8 13 8 17a8 8 0 0 1-16 0c0-4 1-8 8-17Z" fill={gold} />
        <path d="M32 13c3 4 4 6 4 8a4 4 0 0 1-8 0c0-2 1-4 4-8Z" fill="#fffaf0" />
        <rect x="27" y="27" width="10" height="18" rx="1.5" fill={paper} />
        <g stroke="#c4627d" strokeWidth="0.4">
          <Mirrored>
            <path d="M27 50C14 49 5 43 4 33c10 0 20 6 23 17Z" fill={rose} />
            <path d="M30 50C20 46 14 38 15 27c9 4 15 12 15 23Z" fill={rose} />
          </Mirrored>
          <path d="M32 51c-7-5-10-11-9-18 4 1 7 3 9 6 2-3 5-5 9-6 1 7-2 13-9 18Z" fill={rose} />
        </g>
      </>
    )}
  </Picture>
)
