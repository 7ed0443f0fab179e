import { ChevronDown, ChevronUp, Plus } from 'lucide-react'
import { useState } from 'react'
import { Button } from '@/ui/buttons'
import { Form, TextField } from '@/ui/fields'

/** What the tabs of the tracker have in common. */

type FoldToggleProps = { isOpen: boolean; onToggle: (isOpen: boolean) => void }

export const FoldToggle = ({ isOpen, onToggle }: FoldToggleProps) => (
  <Button
    kind="link"
    small
    icon={isOpen ? ChevronUp : ChevronDown}
    aria-expanded={isOpen}
    onClick={() => onToggle(!isOpen)}
  >
    {isOpen ? '收起' : '展开'}
  </Button>
)

type AddLineProps = {
  name: string
  placeholder: string
  /** Answers whether the text was of use; else it stays to be mended. */
  add: (text: string) => boolean
}

export function AddLine({ name, placeholder, add }: AddLineProps) {
  const [text, setText] = useState('')
  return (
    <Form onSubmit={() => add(text) && setText('')}>
      <div className="flex items-end gap-3">
        <div className="min-w-0 flex-1">
          <TextField label="" aria-label={name} placeholder={placeholder} value={text} onChange={setText} />
        </div>
        <Button type="submit" small icon={Plus}>
          添加
        </Button>
      </div>
    </Form>
  )
}
