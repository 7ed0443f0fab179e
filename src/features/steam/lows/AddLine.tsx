import { Plus } from 'lucide-react'
import { useState } from 'react'
import { Button } from '@/ui/buttons'
import { Form, TextField } from '@/ui/fields'

type AddLineProps = {
  name: string
  placeholder: string
  /** Returns `false` if the text is invalid; it then stays in the field. */
  add: (text: string) => boolean
}

/** A text field with a button that adds its text to a list. */
export function AddLine({ name, placeholder, add }: AddLineProps) {
  const [text, setText] = useState('')
  const submit = () => {
    if (add(text)) setText('')
  }
  return (
    <Form onSubmit={submit}>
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
