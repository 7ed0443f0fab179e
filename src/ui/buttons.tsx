import type { LucideIcon } from 'lucide-react'
import type { ButtonHTMLAttributes, ComponentProps, ReactNode } from 'react'

type ButtonProps = ComponentProps<'button'> & {
  /** At most one `primary` button per screen, for its main action. */
  kind?: 'primary' | 'quiet' | 'danger' | 'link'
  small?: boolean
  icon?: LucideIcon
  /** Shows a spinner and ignores clicks, but keeps the focus. The label should then say what is being done. */
  busy?: boolean
  children: ReactNode
}

export function Button({ kind = 'quiet', small, icon: Icon, busy, className = '', children, ...button }: ButtonProps) {
  return (
    <button
      type="button"
      {...button}
      className={`btn btn-${kind} ${small ? 'btn-small' : ''} ${className}`}
      aria-busy={busy || undefined}
      aria-disabled={busy || undefined}
      onClick={busy ? (event) => event.preventDefault() : button.onClick}
    >
      {busy ? <span className="spinner" /> : Icon && <Icon size={small ? 16 : 18} />}
      {children}
    </button>
  )
}

/** Buttons side by side, all of the same width, or below each other if large text leaves no room. */
export const Buttons = ({ className = '', children }: { className?: string; children: ReactNode }) => (
  <div className={`flex flex-wrap gap-3 *:flex-[1_0_0] ${className}`}>{children}</div>
)

type IconButtonProps = ButtonHTMLAttributes<HTMLButtonElement> & { icon: LucideIcon; label: string; size?: number }

export function IconButton({ icon: Icon, label, size = 20, className = '', ...button }: IconButtonProps) {
  return (
    <button type="button" aria-label={label} {...button} className={`icon-btn ${className}`}>
      <Icon size={size} />
    </button>
  )
}
