type SignSymbolProps = { children: string; className: string }

/** A sign's symbol as writing in the page's own colour, which many phones would else show as a coloured picture. */
export const SignSymbol = ({ children, className }: SignSymbolProps) => (
  <span aria-hidden className={className}>
    {`${children}\uFE0E`}
  </span>
)
