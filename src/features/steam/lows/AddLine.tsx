import { Plus } from 'lucide-react'
import { useState } from 'react'
import { Button } from '@/ui/buttons'
import { Form, TextField } from '@/ui/fields'

type AddLineProps = {
  name: string
  placeholder: string
  /** Answers whether the text was of use; else it stays to be mended. */
  add: (text: string) => boolean
}

/** A line to write on, and the button that takes it. */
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
