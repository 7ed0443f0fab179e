import { Chip } from '@/ui/measures'
import { Spoken } from '@/ui/Spoken'
import type { FortuneStick } from './fortuneSticks'

export const StickCard = ({ stick: { id, title, poem, explanation, level } }: { stick: FortuneStick }) => (
  <section className="text-center">
    <h2 className="font-display text-title">
      <Spoken text={`第 ${id} 签：${title}`}>
        第 <span className="nums">{id}</span> 签：{title}
      </Spoken>
    </h2>
    <p className="verse mx-auto mt-5 w-fit text-left">
      {/* After each punctuation mark, but not before the closing quotation mark. */}
      {`“${poem}”`.split(/(?<=[，。])(?!”)/).map((line) => (
        <span key={line} className="block first:-indent-[1em]">
          {line}
        </span>
      ))}
    </p>
    <p className="mt-5">
      <LevelChip level={level} />
    </p>
    <p className="mt-2 text-balance text-small text-soft">{explanation}</p>
  </section>
)

const LevelChip = ({ level }: { level: string }) => {
  if (level === '大吉') return <Chip tint="gold">{level}</Chip>
  return level.includes('下') ? <Chip line>{level}</Chip> : <Chip>{level}</Chip>
}
