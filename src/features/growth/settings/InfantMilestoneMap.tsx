import { Check, Circle, Zap } from 'lucide-react'
import { offerUndo } from '@/ui/deletion'
import { Chip } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import { Row, Rows, RowText } from '@/ui/rows'
import { makeChange } from '../planner/PlannerRow'
import type { ChildProfile, InfantMilestone } from '../records/familyRecords'
import { getMilestones, moveOn, saveMilestone } from './milestones'

const STATES = {
  completed: { label: 'Mastered', icon: Check, tint: 'jade', colour: 'text-jade' },
  in_progress: { label: 'Active', icon: Zap, tint: 'ochre', colour: 'text-ochre' },
  pending: { label: 'Locked', icon: Circle, tint: undefined, colour: 'text-faint' },
} as const

/** What a small child can do by now. A tap moves a milestone one step further. */
export function InfantMilestoneMap({ child }: { child: ChildProfile }) {
  const milestones = getMilestones(child)
  const completed = milestones.filter(({ status }) => status === 'completed').length
  const step = async (milestone: InfantMilestone) => {
    const kept = await makeChange(saveMilestone(child.id, moveOn(milestone)))
    if (!kept || !milestone.date) return
    offerUndo(`已清除「${milestone.name}」的日期 ${milestone.date}`, () =>
      makeChange(saveMilestone(child.id, milestone)),
    )
  }
  return (
    <section className="mt-section">
      <SectionHead title="Milestone Map">
        <span className="nums">
          {completed}/{milestones.length}
        </span>
      </SectionHead>
      <p className="mb-2 text-faint text-label">Tracking Growth Milestones</p>
      <Rows>
        {milestones.map((milestone) => {
          const { label, icon: Icon, tint, colour } = STATES[milestone.status]
          return (
            <Row as="button" type="button" key={milestone.id} onClick={() => step(milestone)}>
              <Icon size={20} className={`flex-none ${colour}`} />
              <RowText note={milestone.description}>{milestone.name}</RowText>
              <span className="flex flex-col items-end gap-1">
                <Chip tint={tint}>{label}</Chip>
                {milestone.date && <span className="nums text-faint text-label">{milestone.date}</span>}
              </span>
            </Row>
          )
        })}
      </Rows>
    </section>
  )
}
