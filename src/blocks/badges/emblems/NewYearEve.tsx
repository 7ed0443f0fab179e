import { Mirrored, Picture } from './canvas'

/** A string of firecrackers, the last of which has just gone off. */
export const NewYearEve = () => (
  <Picture inks={['red', 'gold', 'paper']}>
    {({ red, gold, paper }) => (
      <>
        <path d="M32 1v42" stroke="#fae6ae" strokeWidth="2" strokeLinecap="round" />
        <path d="m32 3 5 5-5 5-5-5Z" fill={gold} />
        <Mirrored>
          {[8, 18, 28].map((y) => (
            <g key={y} transform={`translate(31 ${y}) rotate(52)`}>
              <rect x="-3.7" y="1" width="7.8" height="19" rx="1.5" fill={red} />
              <path d="M-3.7 4.5h7.8m-7.8 12h7.8" stroke="#fae6ae" strokeWidth="1.8" />
            </g>
          ))}
          <path d="m14 44-5-2m5 16-5 2" stroke="#fae6ae" strokeWidth="1.8" strokeLinecap="round" />
        </Mirrored>
        <path
          d="M32 34L34.2 40.8L37.8 39L38 43L45 41.5L40.2 46.8L43.5 49L40.2 51.2L45 56.5L38 55L37.8 59L34.2 57.2L32 64L29.8 57.2L26.3 59L26 55L19 56.5L23.8 51.2L20.5 49L23.8 46.8L19 41.5L26 43L26.2 39L29.8 40.8Z"
          fill={gold}
        />
        <path
          d="M32 41.5L33.5 45.3L37.3 43.7L35.7 47.5L39.5 49L35.7 50.5L37.3 54.3L33.5 52.7L32 56.5L30.5 52.7L26.7 54.3L28.3 50.5L24.5 49L28.3 47.5L26.7 43.7L30.5 45.3Z"
          fill={paper}
        />
      </>
    )}
  </Picture>
)
