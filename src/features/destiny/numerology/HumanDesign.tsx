import { Fingerprint, Link2, Shield, Users } from 'lucide-react'
import type { KnownPerson } from '@/services/profile/samplePerson'
import { generateHumanDesignReading } from '@/services/prompts/humanDesign'
import { Chip } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import { Row, Rows, RowText } from '@/ui/rows'
import type { HumanDesignProfile } from './designTypes'
import { PotentialReading } from './PotentialReading'

const FACTS = [
  { icon: Link2, label: '策略', field: 'strategy' },
  { icon: Shield, label: '内在权威', field: 'authority' },
  { icon: Fingerprint, label: '定义', field: 'definition' },
  { icon: Users, label: '人生角色', field: 'role' },
] as const

type HumanDesignProps = { design: HumanDesignProfile; person: KnownPerson }

export function HumanDesign({ design, person }: HumanDesignProps) {
  const { description, ...hdData } = design
  return (
    <>
      <BodyGraph />
      <h2 className="mt-6 flex flex-wrap items-center gap-x-3 font-display font-semibold text-title">
        {design.type}
        {!person.mbti && <Chip>示例</Chip>}
      </h2>
      {/* Without the prefix 轮回交叉. */}
      <p className="mt-1 text-small text-soft">{design.cross.slice(design.cross.indexOf('-') + 1)}</p>
      {!person.mbti && (
        <p className="mt-3 text-ochre text-small">你的类型由 MBTI 推得。做过 MBTI 测试后，这里就换成你自己的。</p>
      )}
      <Rows as="ul" className="mt-5">
        {FACTS.map(({ icon: Icon, label, field }) => (
          <Row as="li" key={field}>
            <Icon size={20} className="text-faint" />
            <RowText note={label}>{design[field]}</RowText>
          </Row>
        ))}
      </Rows>
      <section className="mt-section">
        <SectionHead title="天生印记" />
        <p className="verse">{description}</p>
      </section>
      {person.mbti && (
        <PotentialReading
          title="人類圖人生指南"
          subject={hdData}
          ask={() => generateHumanDesignReading({ profile: person, hdData })}
        />
      )}
    </>
  )
}

/** A decorative figure: its numbers are the same for all users. */
const BodyGraph = () => (
  <figure className="relative mx-auto mt-8 w-full max-w-72 text-faint text-micro" aria-hidden>
    <svg aria-hidden viewBox="0 0 240 200" className="block w-full fill-none stroke-[1.5]">
      <path d="M120 62V150" className="stroke-line-strong" />
      <path d="M120 12l26 26-26 26-26-26z" className="fill-ground stroke-gold" />
      <path d="M120 29v18M111 38h18" className="stroke-gold" />
      <rect x="98" y="82" width="44" height="44" rx="3" className="fill-ground stroke-soft" />
      <rect
        x="102"
        y="146"
        width="36"
        height="36"
        rx="3"
        className="fill-ground stroke-soft"
        transform="rotate(45 120 164)"
      />
    </svg>
    <span className="absolute top-0 left-0">设计: 11.1</span>
    <span className="absolute right-0 bottom-0">个性: 3.5</span>
    <span className="absolute top-0 left-0 h-full rotate-180 text-center tracking-widest [writing-mode:vertical-rl]">
      BODYGRAPH
    </span>
  </figure>
)
