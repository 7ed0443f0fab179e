import type { ReactNode } from 'react'
import { WhenNear } from './AfterFirstPaint'
import { type AsProps, drawAs } from './drawAs'

/** A list with hairlines between its entries. */
export const Rows = <Tag extends 'div' | 'ul' | 'ol' | 'dl' | 'section' = 'div'>(props: AsProps<Tag>) =>
  drawAs('rows', 'div', props)

/** One entry: an icon, a `RowText`, a value or a button, side by side. As a button the whole row takes the tap. */
export const Row = <Tag extends 'div' | 'li' | 'a' | 'button' = 'div'>(props: AsProps<Tag>) =>
  drawAs('row', 'div', props)

type RowTextProps = {
  children: ReactNode
  note?: ReactNode
  /** Words that a person wrote may end in "…"; our own are never cut, nor a note of ours below a written title. */
  written?: boolean | 'title'
}

/** What a row of a list is about, with a smaller line below it. */
export const RowText = ({ children, note, written }: RowTextProps) => (
  <span className="min-w-0 flex-[1_1_calc(5em*var(--text-zoom))]">
    <span className={`block ${written ? 'truncate' : ''}`}>{children}</span>
    {note && <span className={`nums block text-faint text-label ${written === true ? 'truncate' : ''}`}>{note}</span>}
  </span>
)

const ROWS_AT_ONCE = 12
const GROUP = 30
/** About as high as a row with two lines. */
const ROW_REM = 4.5

type LongRowsProps<Item> = { items: readonly Item[]; draw: (item: Item) => ReactNode }

/** A list that grows for years: the first screenful is drawn at once, the rest group by group, where somebody scrolls. */
export function LongRows<Item>({ items, draw }: LongRowsProps<Item>) {
  const groupCount = Math.ceil(Math.max(0, items.length - ROWS_AT_ONCE) / GROUP)
  return (
    <Rows>
      <RowGroup items={items.slice(0, ROWS_AT_ONCE)} draw={draw} />
      {Array.from({ length: groupCount }, (_, index) => {
        const start = ROWS_AT_ONCE + index * GROUP
        const group = items.slice(start, start + GROUP)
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
