import { Chip } from '@/ui/measures'

/** Short words out of an answer, of any length. */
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
