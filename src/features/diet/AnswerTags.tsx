import { Chip } from '@/ui/measures'

/** Tags of an AI answer. Unlike `Chips`, they are a list, as they can be whole sentences, such as reminders. */
export const AnswerTags = ({ tags }: { tags: readonly string[] }) =>
  tags.length > 0 && (
    <ul className="mt-3 flex flex-wrap gap-2">
      {tags.map((tag, index) => (
        <li key={index} className="flex">
          <Chip wraps>{tag}</Chip>
        </li>
      ))}
    </ul>
  )
