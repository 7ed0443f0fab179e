import { tintStyle } from '@/ui/tint'
import { mentionsDanger } from './danger'

export type HelpInDangerProps = {
  text: string
  /** Shows a discreet crisis line if no danger is detected: for text fields, as detection can't find every danger. */
  always?: boolean
  className?: string
}

/** Shows emergency numbers if a text suggests that somebody may be in danger, without waiting for an AI answer. */
export const HelpInDanger = ({ text, always, className = '' }: HelpInDangerProps) =>
  mentionsDanger(text) ? <Alert className={className} /> : always && <QuietLine className={className} />

const isInMainlandChina = () =>
  ['Asia/Shanghai', 'Asia/Urumqi'].includes(new Intl.DateTimeFormat().resolvedOptions().timeZone)

function Alert({ className }: { className: string }) {
  const isInMainland = isInMainlandChina()
  return (
    <div role="alert" className={`ai text-small before:inset-y-1 ${className}`} style={tintStyle('cinnabar')}>
      <p>现在就打，有人会帮你：</p>
      {/* The other numbers only work in mainland China, but nearly all mobile networks connect this one to help. */}
      {!isInMainland && <Call number="112">当地急救和警察</Call>}
      <p className="flex flex-wrap items-center gap-x-5 gap-y-1">
        {!isInMainland && '在中国大陆：'}
        <Call number="120">急救</Call>
        <Call number="110">报警</Call>
        <Call number="12356">心里撑不住</Call>
      </p>
    </div>
  )
}

/** As large as a button and apart from the others, so that even a trembling finger dials the right number. */
const Call = ({ number, children }: { number: string; children: string }) => (
  <a href={`tel:${number}`} className="nums btn btn-link font-medium">
    {children} {number}
  </a>
)

const QuietLine = ({ className }: { className: string }) => (
  <p className={`text-faint text-label ${className}`}>
    心里撑不住时，{!isInMainlandChina() && '在中国大陆'}打{' '}
    <a href="tel:12356" className="nums py-2 font-medium text-paper underline underline-offset-4">
      12356
    </a>
    ，有人听你说。
  </p>
)
