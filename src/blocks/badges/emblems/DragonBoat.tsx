import { Picture } from './canvas'

/** A dragon boat on the waves, with its drum and its flag. */
export const DragonBoat = () => (
  <Picture inks={['red', 'gold', 'azure', 'paper', 'jade', 'straw']}>
    {({ red, gold, azure, paper, jade, straw }) => (
      <>
        <path d="M18 36V7" stroke="#eec283" strokeWidth="2" strokeLinecap="round" />
        <path d="M19 8q6 3 14 1-3 4 0 8-8 2-14-1Z" fill={jade} />
        <path d="M27 27h12l-1.5 10h-9Z" fill={straw} />
        <ellipse cx="33" cy="27" rx="6.5" ry="2.5" fill={paper} />
        <path d="m42 10-8 3 5 2-7 4 7 1-5 5 8-1v7l5-2V11Z" fill={gold} />
        <path
          d="M6 20c-3 0-4 3-2 7 4 12 12 20 24 20h14c10 0 14-8 12-17-1-3-2-5-1-6.5 3 .5 6-1 7-3.5l-9-2.5 10.5-2c1.5-2.5.5-6.5-2.5-7-2-.5-3 1.5-5 1.5s-3-3.5-7-3.5c-5 0-8 3.5-7 9.5 1 8 1 15-6 16H24c-9 0-15-5-16-11 0-1-1-1-2-1Z"
          fill={red}
        />
        <path d="M48 8C45 3 40 0 34 2c3 0 4 2 5 3l-5 1c3 1 6 3 10 5Z" fill={gold} />
        <path d="m54 16.8 1 2.7 2-3.2Z" fill="#fffaf0" />
        <path d="M46.5 11.5q3-1.5 6 1.5-4 2-6-1.5Z" fill="#fffaf0" />
        <circle cx="49.8" cy="12.6" r="1" fill="#0c1517" />
        <path
          d="M9 29c4 6 9 8 16 8h13c7 0 9-4 9-11"
          fill="none"
          stroke="#fae6ae"
          strokeWidth="1.5"
          strokeLinecap="round"
        />
        <path d="m20 36-8 16m18-16-8 16m18-16-8 16" stroke="#eec283" strokeWidth="2.2" strokeLinecap="round" />
        <path d="M2 47q5-7 10 0 5-7 10 0 5-7 10 0 5-7 10 0 5-7 10 0 5-7 10 0-8 15-30 15T2 47Z" fill={azure} />
        <path
          d="M12 53q5-5 10 0 5-5 10 0 5-5 10 0 5-5 10 0"
          fill="none"
          stroke="#d3e7fb"
          strokeWidth="1.5"
          strokeLinecap="round"
        />
      </>
    )}
  </Picture>
)
