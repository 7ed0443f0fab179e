import type { ReactNode } from 'react'
import { WhenNear } from './AfterFirstPaint'
import { type AsProps, renderAs } from './renderAs'

/** A list with hairlines between its entries. */
export const Rows = <Tag extends 'div' | 'ul' | 'ol' | 'dl' | 'section' = 'div'>(props: AsProps<Tag>) =>
  renderAs('rows', 'div', props)

/** An entry: an icon, a `RowText`, a value or a button, side by side. With `as="button"`, the whole row is a button. */
export const Row = <Tag extends 'div' | 'li' | 'a' | 'button' = 'div'>(props: AsProps<Tag>) =>
  renderAs('row', 'div', props)

type RowTextProps = {
  children: ReactNode
  note?: ReactNode
  /** Truncates text that the user wrote; `title` truncates only the title. Our own texts are never truncated. */
  written?: boolean | 'title'
}

/** The text of a row, with an optional smaller line below it. */
export const RowText = ({ children, note, written }: RowTextProps) => (
  <span className="min-w-0 flex-[1_1_calc(5em*var(--text-zoom))]">
    <span className={`block ${written ? 'truncate' : ''}`}>{children}</span>
    {note && <span className={`nums block text-faint text-label ${written === true ? 'truncate' : ''}`}>{note}</span>}
  </span>
)

const ROWS_AT_FIRST = 12
const ROWS_PER_GROUP = 30
/** Estimated height of a row with two lines. */
const ROW_REM = 4.5

type LongRowsProps<Item> = { items: readonly Item[]; draw: (item: Item) => ReactNode }

/** For lists that grow for years: renders the first screenful at once, and further groups as the user scrolls. */
export function LongRows<Item>({ items, draw }: LongRowsProps<Item>) {
  const groupCount = Math.ceil(Math.max(0, items.length - ROWS_AT_FIRST) / ROWS_PER_GROUP)
  return (
    <Rows>
      <RowGroup items={items.slice(0, ROWS_AT_FIRST)} draw={draw} />
      {Array.from({ length: groupCount }, (_, index) => {
        const start = ROWS_AT_FIRST + index * ROWS_PER_GROUP
        const group = items.slice(start, start + ROWS_PER_GROUP)
        return (
          <WhenNear key={start} room={`${group.length * ROW_REM}rem`}>
            <RowGroup items={group} draw={draw} />
          </WhenNear>
        )
      })}
    </Rows>
  )
}

const RowGroup = <Item,>({ items, draw }: LongRowsProps<Item>) => <Rows as="ul">{items.map(draw)}</Rows>
