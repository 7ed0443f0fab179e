import { LINE_NAMES, LINE_VALUES, type LineValue } from '../iching/lines'
import { YaoLine } from '../iching/YaoLine'

/** Six lines, filled from bottom to top. */
export const LineColumn = ({ lines }: { lines: readonly LineValue[] }) => (
  <ol className="mt-8">
    {LINE_NAMES.map((name, index) => <Line key={name} name={name} value={lines[index]} />).reverse()}
  </ol>
)

const Line = ({ name, value }: { name: string; value: LineValue | undefined }) => {
  const kind = value && LINE_VALUES[value]
  return (
    <li className="flex min-h-8 items-center gap-4">
      <span className="w-[calc(2.5em*var(--text-zoom))] text-label text-faint">{name}</span>
      <span className="min-w-0 flex-1">{kind && <YaoLine type={kind.name} isChanging={kind.moving} />}</span>
      {kind && (
        <span className="text-small text-soft">
          {kind.name}
          {kind.moving && <span className="text-gold"> 动</span>}
        </span>
      )}
    </li>
  )
}
