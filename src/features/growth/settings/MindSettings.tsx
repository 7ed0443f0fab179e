import { useState } from 'react'
import { Button } from '@/ui/buttons'
import { Form, SliderField } from '@/ui/fields'
import { toast } from '@/ui/notices'
import { SectionHead } from '@/ui/PageFrame'
import { makeChange } from '../planner/PlannerRow'
import type { ChildProfile } from '../records/familyRecords'
import { getMindLevels, MIND_PAGES, saveGrowthDevelopmentConfig } from './mindScales'
import { getStageGroup } from './stageGroups'

export function MindSettings({ child }: { child: ChildProfile }) {
  const [levels, setLevels] = useState(() => getMindLevels(child))
  const { title, subtitle, saveLabel, saved, scales } = MIND_PAGES[getStageGroup(child.currentStage)]
  const save = async () => {
    if (await makeChange(saveGrowthDevelopmentConfig(child, levels))) toast(saved)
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
              onChange={(value) => setLevels((current) => ({ ...current, [name]: value }))}
            />
          )
        })}
        <Button kind="primary" type="submit">
          {saveLabel}
        </Button>
      </Form>
    </section>
  )
}
