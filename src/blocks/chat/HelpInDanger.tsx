import { tintStyle } from '@/ui/tint'
import { namesDanger } from './danger'

const Call = ({ number }: { number: string }) => (
  <a href={`tel:${number}`} className="nums py-2 font-medium text-paper underline underline-offset-4">
    {number}
  </a>
)

export type HelpInDangerProps = {
  text: string
  /** Says whom to call without a danger too, in a quiet line: beside a field, since no rule hears every danger. */
  always?: boolean
  className?: string
}

/** Whom to call, at once and whatever an AI answers, where a text tells that somebody may be in danger. */
export const HelpInDanger = ({ text, always, className = '' }: HelpInDangerProps) =>
  namesDanger(text) ? <Alert className={className} /> : always && <QuietLine className={className} />

const Alert = ({ className }: { className: string }) => (
  <p
    role="alert"
    className={`ai text-small before:inset-y-1 [&>a]:-mx-2 [&>a]:px-2 [&>a]:py-0 ${className}`}
    style={tintStyle('cinnabar')}
  >
    身体急症或有人受伤，现在就打 <Call number="120" />
    ；遇到人身危险，打 <Call number="110" />
    ；心里撑不住，打 <Call number="12356" />
    ，有人听你说。
  </p>
)

const QuietLine = ({ className }: { className: string }) => (
  <p className={`text-faint text-label ${className}`}>
    心里撑不住时，打 <Call number="12356" />
    ，有人听你说。
  </p>
)
