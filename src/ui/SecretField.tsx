import { Eye, EyeOff } from 'lucide-react'
import { type ComponentProps, useState } from 'react'
import { IconButton } from './buttons'
import { TextField } from './fields'

/** For fields such as keys and commands: turns off autocorrection, capitalisation and autofill. */
export const TYPED_AS_IS = {
  autoComplete: 'off',
  autoCapitalize: 'none',
  autoCorrect: 'off',
  spellCheck: false,
} as const

type SecretFieldProps = Omit<ComponentProps<typeof TextField>, 'type' | 'end'> & {
  /** Adds a button that shows the text. */
  revealable?: boolean
}

/** A field for a password or key. */
export function SecretField({ revealable, ...field }: SecretFieldProps) {
  const [revealed, setRevealed] = useState(false)
  return (
    <TextField
      {...TYPED_AS_IS}
      {...field}
      type={revealed ? 'text' : 'password'}
      end={
        revealable && (
          <IconButton
            icon={revealed ? EyeOff : Eye}
            label={revealed ? '隐藏密码' : '显示密码'}
            className="at-edge"
            onClick={() => setRevealed(!revealed)}
          />
        )
      }
    />
  )
}
