import { tintStyle } from '@/ui/tint'
import { namesDanger } from './danger'

const Call = ({ number }: { number: string }) => (
  <a href={`tel:${number}`} className="nums py-2 font-medium text-paper underline underline-offset-4">
    {number}
  </a>
)

/** Whom to call, at once and whatever an AI answers, where a text tells that somebody may be in danger. */
export const HelpInDanger = ({ text, className = '' }: { text: string; className?: string }) =>
  namesDanger(text) && (
    <p role="alert" className={`ai text-small before:inset-y-1 ${className}`} style={tintStyle('cinnabar')}>
      身体急症或有人受伤，现在就打 <Call number="120" />
      ；遇到人身危险，打 <Call number="110" />
      ；心里撑不住，打 <Call number="12356" />
      ，有人听你说。
    </p>
  )
