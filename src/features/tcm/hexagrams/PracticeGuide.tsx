import { Check, TriangleAlert } from 'lucide-react'
import type { ReactNode } from 'react'
import { Figure } from '@/ui/measures'
import { NamedText } from '@/ui/NamedText'
import { SectionHead } from '@/ui/PageFrame'
import { Row, Rows } from '@/ui/rows'
import { DAOYIN_EXERCISES, MICROCOSMIC_ORBIT_STEPS, PRACTICE_NOTES } from './practice'

export const PracticeGuide = () => (
  <>
    <section className="mt-6">
      <SectionHead title="每日小周天练法">
        <p className="nums text-faint text-label">10-15分钟</p>
      </SectionHead>
      <Rows as="ol">
        {MICROCOSMIC_ORBIT_STEPS.map(({ step, name, duration, details }) => (
          <Row as="li" key={step} className="items-start! py-4!">
            <Figure size="figure" className="w-7 text-faint">
              {step}
            </Figure>
            <div className="min-w-0 flex-[1_1_calc(9em*var(--text-zoom))]">
              <h3 className="flex flex-wrap items-baseline justify-between gap-x-3 font-display font-semibold text-heading">
                {name}
                <span className="nums font-normal font-sans text-faint text-label">{duration}</span>
              </h3>
              <p className="mt-1 text-body text-soft">{details}</p>
            </div>
          </Row>
        ))}
      </Rows>
    </section>
    <section className="mt-section">
      <SectionHead title="导引口诀完整版" />
      <DaoyinRhymes exercises={DAOYIN_EXERCISES} />
    </section>
    <section className="mt-section">
      <SectionHead title="达标信号" />
      <Notes lines={PRACTICE_NOTES.signals} mark={<Check size={16} className="mt-1.25 text-jade" />} />
    </section>
    <section className="mt-section">
      <SectionHead title="禁忌与注意" />
      <Notes lines={PRACTICE_NOTES.warnings} mark={<TriangleAlert size={16} className="mt-1.25 text-cinnabar" />} />
    </section>
  </>
)

type DaoyinRhymesProps = { exercises: readonly (typeof DAOYIN_EXERCISES)[number][] }

export const DaoyinRhymes = ({ exercises }: DaoyinRhymesProps) => (
  <dl className="grid gap-4">
    {exercises.map(({ name, rhyme }) => (
      <NamedText key={name} name={name}>
        <span className="font-display">「{rhyme}」</span>
      </NamedText>
    ))}
  </dl>
)

type NotesProps = { lines: readonly string[]; mark: ReactNode }

/** A list with an icon as its bullet. */
const Notes = ({ lines, mark }: NotesProps) => (
  <ul className="grid gap-2 text-body text-soft">
    {lines.map((line) => (
      <li key={line} className="flex gap-2.5">
        {mark}
        <span>{line}</span>
      </li>
    ))}
  </ul>
)
