import { Check } from 'lucide-react'
import { Button } from '@/ui/buttons'
import { FoldMark } from '@/ui/Collapsible'
import { Figure } from '@/ui/measures'
import { NamedText } from '@/ui/NamedText'
import { Row, RowText } from '@/ui/rows'
import type { RatedType } from './constitutionResult'

type ConstitutionScoreRowProps = {
  type: RatedType
  isMain: boolean
  isOpen: boolean
  onToggle: () => void
  onMakeMain: () => void
}

/** One of the nine types with its points; a tap shows its details. */
export function ConstitutionScoreRow({ type, isMain, isOpen, onToggle, onMakeMain }: ConstitutionScoreRowProps) {
  return (
    <li>
      <Row as="button" aria-expanded={isOpen} onClick={onToggle}>
        <span className="grid size-10 flex-none place-items-center rounded-full border border-line-strong">
          <Figure size="heading">{type.points}</Figure>
        </span>
        <RowText note={type.desc}>{type.name}</RowText>
        {isMain && <Check size={18} className="text-jade" aria-label="主体质" />}
        <FoldMark isOpen={isOpen} />
      </Row>
      {isOpen && (
        <div className="pb-5 pl-13 large-text:pl-0">
          <dl className="grid gap-3 text-small text-soft">
            <NamedText name="特征">{type.symptoms}</NamedText>
            <NamedText name="调理">{type.regimen}</NamedText>
          </dl>
          {!isMain && (
            <Button small className="mt-4" onClick={onMakeMain}>
              设为主体质
            </Button>
          )}
        </div>
      )}
    </li>
  )
}
