import { Figure } from './measures'

type AmountProps = { name: string; value: number | string; unit: string; note?: string }

/** One of several amounts side by side in a `dl`, under its name. */
export const Amount = ({ name, value, unit, note }: AmountProps) => (
  <div>
    <dt className="text-label text-soft">{name}</dt>
    <dd className="mt-1 text-faint text-label">
      <Figure size="figure" className="text-paper">
        {value}
      </Figure>{' '}
      {unit}
    </dd>
    {note && <dd className="nums mt-1 text-faint text-label">{note}</dd>}
  </div>
)
