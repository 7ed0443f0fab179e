import { Search, X } from 'lucide-react'
import type { ComponentProps, CSSProperties } from 'react'
import { IconButton } from './buttons'
import { TextField } from './fields'

/** Limits the size of enlarged placeholder text, which has less room beside the icon. */
const HINT_ROOM = { '--figure-room': 'min(84vw, 400px)' } as CSSProperties

type SearchFieldProps = Omit<ComponentProps<typeof TextField>, 'label' | 'end'> & { name: string }

/** A search field with a button that clears it. */
export const SearchField = ({ name, ...field }: SearchFieldProps) => (
  <TextField
    {...field}
    label=""
    aria-label={name}
    autoComplete="off"
    enterKeyHint="search"
    style={HINT_ROOM}
    end={
      <>
        <Search size={20} className="-order-1 text-faint" />
        {field.value && (
          <IconButton icon={X} size={18} label="清空" className="at-edge" onClick={() => field.onChange('')} />
        )}
      </>
    }
  />
)
