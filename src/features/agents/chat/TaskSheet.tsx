import { useState } from 'react'
import { EditorSheet } from '@/ui/EditorSheet'
import { TextArea } from '@/ui/fields'
import { toast } from '@/ui/notices'
import { addAgentTodo } from './agentTodo'

type TaskSheetProps = { text: string; onClose: () => void; onAdded: () => void }

/** Adds a task that an agent suggested to the to-do list; the user can edit it first. */
export function TaskSheet({ text, onClose, onAdded }: TaskSheetProps) {
  const [description, setDescription] = useState(text)
  const save = async () => {
    if (!(await addAgentTodo(description))) return '添加失败，请重试'
    toast('已加入待办清单')
    onAdded()
    return true
  }
  return (
    <EditorSheet title="确认添加待办" saveLabel="确认添加" onClose={onClose} save={save} changed={description !== text}>
      <p className="text-faint text-micro">Confirm Task</p>
      <TextArea
        label="待办事项"
        required
        rows={3}
        placeholder="请输入待办事项内容..."
        value={description}
        onChange={setDescription}
      />
    </EditorSheet>
  )
}
