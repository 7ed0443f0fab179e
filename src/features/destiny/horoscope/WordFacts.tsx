import { NamedText } from '@/ui/NamedText'

/** Like `Facts`, but for texts instead of numbers. */
export const WordFacts = ({ facts }: { facts: readonly (readonly [name: string, value: string | number])[] }) => (
  <dl className="mt-5 grid grid-cols-3 gap-x-4 gap-y-5 break-keep large-text:grid-cols-1">
    {facts.map(([name, value]) => (
      <NamedText key={name} name={name}>
        {value}
      </NamedText>
    ))}
  </dl>
)
