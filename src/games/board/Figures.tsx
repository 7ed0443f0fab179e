import { Figure } from '@/ui/measures'

type FiguresProps = { figures: readonly (readonly [label: string, value: number | string])[]; className?: string }

/** A few numbers side by side, each over its name. */
export const Figures = ({ figures, className = 'grid-cols-3' }: FiguresProps) => (
  <dl className={`grid gap-y-6 text-center large-text:grid-cols-1 ${className}`}>
    {figures.map(([label, value]) => (
      <div key={label} className="flex flex-col-reverse gap-1">
        <dt className="text-label text-soft">{label}</dt>
        <Figure as="dd" size="figure">
          {value}
        </Figure>
      </div>
    ))}
  </dl>
)
