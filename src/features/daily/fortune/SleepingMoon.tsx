export const SleepingMoon = ({ label }: { label: string }) => (
  <svg width="34" height="34" viewBox="0 0 34 34" role="img" aria-label={label}>
    <circle cx="17" cy="17" r="16.25" fill="none" stroke="var(--color-line-strong)" strokeWidth="1.5" />
    <path d="M20.6 7.2a10 10 0 1 0 0 19.6 11.6 11.6 0 0 1 0-19.6z" fill="var(--color-gold)" />
    <path
      d="M10.4 17.2q1.6 1.6 3.4.2"
      fill="none"
      stroke="var(--color-ground)"
      strokeWidth="1.4"
      strokeLinecap="round"
    />
  </svg>
)
