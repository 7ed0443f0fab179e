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
  /** Takes the place of clearing at once with an offer to undo. */
  onClear?: () => void
  /** While a cast is under way none of the earlier ones may mix with it. */
  locked?: boolean
  /** Stands in place of an empty list; without it the section begins with the first record. */
  empty?: ReactNode
  /** Stands below the list. */
  note?: string
  /** What a row shows of a cast. */
  draw: (cast: Cast) => ReactNode
  onOpen: (cast: Cast) => void
}

/** Earlier casts, each of which opens again. */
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

/** What the histories say before their first cast. */
export const NoCasts = ({ emblem, text }: { emblem: string; text: string }) => (
  <EmptyState emblem={emblem} heading="暂无历史记录" text={text} />
)
