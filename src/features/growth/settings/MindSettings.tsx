import { Button } from '@/ui/buttons'
import { Form, SliderField } from '@/ui/fields'
import { toast } from '@/ui/notices'
import { SectionHead } from '@/ui/PageFrame'
import { alertIfNotSaved, INPUT_STAYS } from '@/ui/saving'
import { UnsavedLine, useUnsaved } from '../editing/unsaved'
import type { ChildProfile } from '../records/familyRecords'
import { getStageGroup } from '../records/stages'
import { getGrowthDevelopmentConfig, MIND_PAGES, saveGrowthDevelopmentConfig } from './mindScales'

export function MindSettings({ child }: { child: ChildProfile }) {
  const group = getStageGroup(child.currentStage)
  const { title, subtitle, saveLabel, saved, scales } = MIND_PAGES[group]
  const {
    fields: levels,
    isChanged,
    change,
    clear,
  } = useUnsaved(getGrowthDevelopmentConfig(child), `growth_mind:${group}:${child.id}`)
  const save = async () => {
    if (!(await alertIfNotSaved(saveGrowthDevelopmentConfig(child, levels), INPUT_STAYS))) return
    clear()
    toast(saved)
  }
  return (
    <section className="mt-6">
      <SectionHead title={title} />
      <p className="mb-5 text-faint text-label">{subtitle}</p>
      <Form onSubmit={save}>
        {scales.map(({ name, label, note }) => {
          const level = levels[name] ?? 0
          return (
            <SliderField
              key={name}
              label={label}
              value={level}
              words={`${level}%`}
              note={note}
              range={[0, 100]}
              onChange={(value) => change({ [name]: value })}
            />
          )
        })}
        <Button kind="primary" type="submit">
          {saveLabel}
        </Button>
        {isChanged && <UnsavedLine onRevert={clear} />}
      </Form>
    </section>
  )
}
