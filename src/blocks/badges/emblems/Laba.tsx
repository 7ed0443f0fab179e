import { Picture } from './canvas'

/** A steaming bowl of porridge with dates, beans and lotus seeds. */
export const Laba = () => (
  <Picture inks={['azure', 'paper', 'straw', 'red', 'jade', 'violet']}>
    {({ azure, paper, straw, red, jade, violet }) => (
      <>
        <path
          d="M23 19c-5-5 3-8-1-14m10 13c-5-6 5-9 0-16m9 17c-5-5 3-8-1-14"
          fill="none"
          stroke="#ece5d6"
          strokeOpacity="0.6"
          strokeWidth="2"
          strokeLinecap="round"
        />
        <path d="M3 32h58c0 13-7 22-17 25.5V60H20v-2.5C10 54 3 45 3 32Z" fill={paper} />
        <ellipse cx="32" cy="32" rx="29" ry="9" fill={paper} />
        <ellipse cx="32" cy="32" rx="25" ry="6.8" fill={straw} />
        <ellipse cx="18" cy="32" rx="4.5" ry="2.6" fill={red} />
        <ellipse cx="43" cy="35" rx="4.5" ry="2.5" fill={red} />
        <ellipse cx="34" cy="28.5" rx="4" ry="2.2" fill={red} />
        <ellipse cx="26" cy="29" rx="3" ry="1.9" fill={paper} />
        <ellipse cx="49" cy="31" rx="3" ry="1.9" fill={paper} />
        <ellipse cx="33" cy="35.8" rx="3" ry="1.8" fill={paper} />
        <ellipse cx="25.5" cy="34.5" rx="2.6" ry="1.6" fill={violet} />
        <ellipse cx="42" cy="29.5" rx="2.4" ry="1.5" fill={jade} />
        <ellipse cx="35" cy="32" rx="2.4" ry="1.5" fill={violet} />
        <path
          d="M4 40.2q28 11 56 0l-.5 1.6q-27.5 11-55 0ZM8.8 49.7q23.2 7 46.4 0l-1.4 1.6q-21.8 7-43.6 0Z"
          fill="#3a66aa"
        />
        <path
          d="m32 47 2 2.7-2 2.7-2-2.7Zm-10-1 2 2.7-2 2.7-2-2.7Zm20 0 2 2.7-2 2.7-2-2.7Zm-29.5-2 2 2.7-1.5 2.3-2.3-2.4Zm39 0 1.8 2.6-2.3 2.4-1.5-2.3Z"
          fill="#3a66aa"
        />
        <path d="M20 57.5h24V60H20Z" fill={azure} />
      </>
    )}
  </Picture>
)
