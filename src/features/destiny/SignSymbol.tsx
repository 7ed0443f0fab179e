type SignSymbolProps = { children: string; className: string }

/** Renders a zodiac symbol as plain text; many phones would otherwise show a coloured emoji. */
export const SignSymbol = ({ children, className }: SignSymbolProps) => (
  <span aria-hidden className={className}>
    {`${children}\uFE0E`}
  </span>
)
