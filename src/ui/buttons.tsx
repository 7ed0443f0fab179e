import type { LucideIcon } from 'lucide-react'
import type { ButtonHTMLAttributes, ComponentProps, ReactNode } from 'react'

type ButtonProps = ComponentProps<'button'> & {
  /** One `primary` button a screen, for the thing the page is for. */
  kind?: 'primary' | 'quiet' | 'danger' | 'link'
  small?: boolean
  icon?: LucideIcon
  /** While busy the button takes no tap; its text says what happens. */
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
      disabled={busy || button.disabled}
    >
      {busy ? <span className="spinner" /> : Icon && <Icon size={small ? 16 : 18} />}
      {children}
    </button>
  )
}

/** Buttons side by side, all of one width. Where large text leaves no room they stand below each other. */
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
