import { Mirrored, Picture } from './canvas'

/** Two magpies make a bridge under the moon, for two stars to meet. */
export const Qixi = () => (
  <Picture inks={['gold', 'azure', 'violet', 'paper', 'rose']}>
    {({ gold, azure, violet, paper, rose }) => (
      <>
        <path d="M35 2a17.5 17.5 0 1 0 14 24A15.5 15.5 0 0 1 35 2Z" fill={gold} />
        <path d="m41 7 1.7 4.8L47.5 13.5l-4.8 1.7L41 20l-1.7-4.8-4.8-1.7 4.8-1.7Z" fill={rose} />
        <path d="m50 5 1 2.5 2.5 1-2.5 1-1 2.5-1-2.5-2.5-1 2.5-1Z" fill={paper} />
        <Mirrored>
          <path d="M31.5 37c-2-4-6-6-10-4-5 2-8 7-11 12L1 59l5-.5-1 4.5 10-9c8 0 13-6 13-14Z" fill={azure} />
          <path d="M27.5 42c-.5 7-6 11.5-12 11.5 5-3 8-7 12-11.5Z" fill={paper} />
          <path d="M23 41c-4-3-8-12-20-13 1 2 2 3 4 4H2c1 3 3 4 5 5H3c3 8 12 11 18 9 2-1 3-3 2-5Z" fill={violet} />
          <circle cx="25.3" cy="36" r="1.1" fill="#0c1517" />
        </Mirrored>
      </>
    )}
  </Picture>
)
