import { Mirrored, Picture } from './canvas'

/** The blue dragon that raises its head in spring. */
export const DragonHead = () => (
  <Picture inks={['azure', 'jade', 'gold', 'paper', 'red']}>
    {({ azure, jade, gold, paper, red }) => (
      <>
        <Mirrored>
          <path d="M22 18 5 20l7 6-10 5 9 4-7 8 10 0-3 9 12-4Z" fill={jade} />
          <path
            d="M25 17c-1-6-8-7-8.5-14m2.3 8.5C14 13 10 11 8.5 8"
            fill="none"
            stroke="#f0c877"
            strokeWidth="3.8"
            strokeLinecap="round"
            strokeLinejoin="round"
          />
        </Mirrored>
        <path d="M22 50q10 4 20 0l-4 7-3-1-3 7-3-7-3 1Z" fill={paper} />
        <path
          d="M32 13c7 0 17 5 19 13 1 5-4 8-5 13 3 9-6 15-14 15s-17-6-14-15c-1-5-6-8-5-13 2-8 12-13 19-13Z"
          fill={azure}
        />
        <path d="M32 36c-4 0-5 3-8 3-4 0-6 3-5 6 1 2 5 3 13 3s12-1 13-3c1-3-1-6-5-6-3 0-4-3-8-3Z" fill="#c5e0fa" />
        <Mirrored>
          <path d="M29 31C24 31 17 28 14 20c6 1 12 3 15 7Z" fill={paper} />
          <path d="M27.5 33.5c-4 1-8-1-10-4.5 4 1.5 8 2.5 10 4.5Z" fill={gold} />
          <circle cx="23.5" cy="32.2" r="1.5" fill="#0c1517" />
          <path d="M20 43c-5-1-8 2-10 6s-5 4-7 2" fill="none" stroke="#fae6ae" strokeWidth="2" strokeLinecap="round" />
          <circle cx="26" cy="42.5" r="1.8" fill="#23477f" />
          <path d="m23 47.5 1.5 4.5 2.5-4Z" fill="#fffaf0" />
        </Mirrored>
        <circle cx="32" cy="22" r="4" fill={red} />
      </>
    )}
  </Picture>
)
