import type { ReactNode } from 'react'
import { Button } from '@/ui/buttons'
import { useStored } from '@/ui/hooks/useStored'
import { SectionHead } from '@/ui/PageFrame'
import { Row, Rows } from '@/ui/rows'
import { EmptyState } from '@/ui/states'
import { type CastList, type CastRecord, clearCasts } from './castRecords'

type CastHistoryProps<Cast extends CastRecord> = {
  list: CastList<Cast>
  title: string
  clearLabel: string
  /** By default, clears the list at once and offers undo. */
  onClear?: () => void
  /** Disables the list while a new cast is in progress. */
  locked?: boolean
  /** Shown if the list is empty; without it, the whole section is then hidden. */
  empty?: ReactNode
  /** Shown below the list. */
  note?: string
  /** Renders the content of a row. */
  draw: (cast: Cast) => ReactNode
  onOpen: (cast: Cast) => void
}

/** Lists earlier casts. Tapping one reopens it. */
export function CastHistory<Cast extends CastRecord>({
  list,
  title,
  clearLabel,
  onClear = () => clearCasts(list),
  locked,
  empty,
  note,
  draw,
  onOpen,
}: CastHistoryProps<Cast>) {
  const casts = useStored(list)
  if (casts.length === 0 && !empty) return null
  return (
    <section className="mt-section">
      <SectionHead title={title}>
        {casts.length > 0 && (
          <Button kind="link" disabled={locked} onClick={onClear}>
            {clearLabel}
          </Button>
        )}
      </SectionHead>
      {casts.length === 0 ? (
        empty
      ) : (
        <>
          <Rows>
            {casts.map((cast) => (
              <Row key={cast.id} as="button" type="button" disabled={locked} onClick={() => onOpen(cast)}>
                {draw(cast)}
              </Row>
            ))}
          </Rows>
          {note && <p className="mt-3 text-faint text-label">{note}</p>}
        </>
      )}
    </section>
  )
}

/** For `empty` of `CastHistory`. */
export const NoCasts = ({ emblem, text }: { emblem: string; text: string }) => (
  <EmptyState emblem={emblem} heading="暂无历史记录" text={text} />
)
