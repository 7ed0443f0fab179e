import { Chips } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import type { MayaBirth } from '../birthReading'
import type { MayaReading } from '../useMayaReading'
import { AskButton, MayaPanel } from './MayaPanel'

type BirthTabProps = { birth: MayaBirth; reading: MayaReading; onAsk: () => void }

export function BirthTab({ birth, reading, onAsk }: BirthTabProps) {
  const { lifePurpose, personalTraits, energyField, quote } = birth.reading
  return (
    <>
      <section className="mt-8">
        <SectionHead title="生命使命">{!birth.isExample && <AskButton reading={reading} onAsk={onAsk} />}</SectionHead>
        <p className="verse">{lifePurpose.summary}</p>
        <h3 className="mt-5 text-label text-soft">深层主题</h3>
        <p className="mt-1">{lifePurpose.details}</p>
        <h3 className="mt-4 text-label text-soft">行动指南</h3>
        <p className="mt-1">{lifePurpose.actionGuide}</p>
        {reading.hasContent && (
          <div className="mt-6">
            <MayaPanel title="AI解读" reading={reading} />
          </div>
        )}
      </section>
      <div className="mt-section grid grid-cols-2 gap-6 large-text:grid-cols-1">
        <Traits title="优势" words={personalTraits.strengths} />
        <Traits title="挑战" words={personalTraits.challenges} />
      </div>
      <section className="mt-section">
        <SectionHead title="出生能量场" />
        <Field name="主能量场" {...energyField.primary} />
        <Field name="辅能量场" {...energyField.secondary} />
        <p>{energyField.balanceSuggestion}</p>
      </section>
      <section className="mt-section">
        <SectionHead title="今日箴言" />
        <p className="verse">“{quote.content}”</p>
        <p className="mt-2 text-right text-small text-soft">— {quote.author}</p>
      </section>
    </>
  )
}

const Traits = ({ title, words }: { title: string; words: readonly string[] }) => (
  <section>
    <SectionHead title={title} />
    <Chips words={words} wraps />
  </section>
)

type FieldProps = { name: string; type: string; info: Readonly<Record<string, string>> }

const Field = ({ name, type, info }: FieldProps) => (
  <div className="mb-6">
    <h3 className="flex flex-wrap items-baseline gap-x-3">
      <span className="text-label text-soft">{name}</span>
      <span className="font-display text-heading">{type}</span>
    </h3>
    <ul className="mt-2 grid gap-1 text-small text-soft">
      {Object.entries(info).map(([label, text]) => (
        <li key={label}>
          {label}：{text}
        </li>
      ))}
    </ul>
  </div>
)
