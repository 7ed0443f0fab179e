import { SectionHead } from '@/ui/PageFrame'

type ExplanationsProps = { title: string; texts: readonly (readonly [name: string, text: string])[] }

/** Short explanations, shown below a form until there is a result. */
export const Explanations = ({ title, texts }: ExplanationsProps) => (
  <section className="mt-section">
    <SectionHead title={title} />
    <dl className="grid gap-3 text-small">
      {texts.map(([name, text]) => (
        <div key={name}>
          <dt className="inline">{name}</dt>
          <dd className="inline text-soft">{text}</dd>
        </div>
      ))}
    </dl>
  </section>
)
