type BulletsProps = { lines: readonly string[]; className?: string }

export const Bullets = ({ lines, className = '' }: BulletsProps) => (
  <ul className={`grid list-disc gap-1.5 pl-4.5 marker:text-faint ${className}`}>
    {lines.map((line) => (
      <li key={line}>{line}</li>
    ))}
  </ul>
)
