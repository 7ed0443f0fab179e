import { Chip } from '@/ui/measures'
import { RowText } from '@/ui/rows'
import { VERDICT_TINTS } from './CupVerdict'
import type { CupThrowResult } from './cupThrows'

/** The content of a history row: a confirmed stick. */
export const CupHistoryCard = ({ lot, result, question, meaning }: CupThrowResult) => (
  <>
    <span className="nums grid size-[calc(2.25rem*var(--text-zoom))] flex-none place-items-center rounded-control border border-line-strong font-display text-heading">
      {lot?.id ?? '灵'}
    </span>
    <RowText note={<span className="block truncate">{question ?? lot?.poem ?? meaning}</span>}>
      {lot?.title ?? '灵签'}
      <span className="ml-2 text-faint text-micro not-in-[button:hover]:hidden pointer-coarse:hidden">
        Click to View
      </span>
    </RowText>
    <Chip tint={VERDICT_TINTS[result]}>{result}</Chip>
  </>
)
