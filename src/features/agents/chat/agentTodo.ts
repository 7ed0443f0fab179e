import { todoList } from '@/features/tools/todo/todos'
import { writeText } from '@/platform/keyValueStore'
import { saveRecord } from '@/platform/storedValue'
import { nowIso } from '@/services/agents/chatRecords'
import { AGENT_TODO_KEY } from '@/services/badges/grants'
import { randomCharacters } from '@/utils/ids'

/** Adds a task that an agent suggested to the to-do list; resolves to `false` if saving failed. */
export async function addAgentTodo(description: string): Promise<boolean> {
  const todo = {
    id: `todo_${Date.now().toString(36)}_${randomCharacters(6)}`,
    description: description.trim(),
    category: '生活',
    tags: ['智能体'],
    dueDate: '',
    dueTime: '',
    completed: false,
    createdAt: nowIso(),
  }
  const isSaved = await saveRecord(todoList, todo)
  // Earns the user a badge.
  if (isSaved) void writeText(AGENT_TODO_KEY, 'true')
  return isSaved
}
