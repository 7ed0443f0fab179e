import { Check, Circle, Pencil, Zap } from 'lucide-react'
import { useState } from 'react'
import { IconButton } from '@/ui/buttons'
import { offerUndo } from '@/ui/deletion'
import { PickerField } from '@/ui/fields'
import { Chip } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import { Row, Rows, RowText } from '@/ui/rows'
import { alertIfNotSaved } from '@/ui/saving'
import { getDateKey } from '@/utils/days'
import { RecordEditor } from '../editing/RecordEditor'
import type { ChildProfile, InfantMilestone } from '../records/familyRecords'
import { advanceMilestone, getMilestones, saveMilestone } from './milestones'

const STATES = {
  completed: { label: 'Mastered', icon: Check, tint: 'jade', colour: 'text-jade' },
  in_progress: { label: 'Active', icon: Zap, tint: 'ochre', colour: 'text-ochre' },
  pending: { label: 'Locked', icon: Circle, tint: undefined, colour: 'text-faint' },
} as const

/** The milestones of a small child. A tap advances a milestone to its next status. */
export function InfantMilestoneMap({ child }: { child: ChildProfile }) {
  const [editedMilestone, setEditedMilestone] = useState<InfantMilestone>()
  const milestones = getMilestones(child)
  const completedCount = milestones.filter(({ status }) => status === 'completed').length
  const advance = async (milestone: InfantMilestone) => {
    const isSaved = await alertIfNotSaved(saveMilestone(child.id, advanceMilestone(milestone)))
    // Only a reached milestone has a date, and the tap has cleared it. Other steps lose nothing.
    if (!isSaved || !milestone.date) return
    offerUndo(`已清除「${milestone.name}」的日期 ${milestone.date}`, () =>
      alertIfNotSaved(saveMilestone(child.id, milestone)),
    )
  }
  return (
    <section className="mt-section">
      <SectionHead title="Milestone Map">
        <span className="nums">
          {completedCount}/{milestones.length}
        </span>
      </SectionHead>
      <p className="mb-2 text-faint text-label">Tracking Growth Milestones</p>
      <Rows as="ul">
        {milestones.map((milestone) => {
          const { label, icon: Icon, tint, colour } = STATES[milestone.status]
          return (
            <li key={milestone.id} className="flex items-center">
              <Row as="button" type="button" className="min-w-0 flex-1" onClick={() => advance(milestone)}>
                <Icon size={20} className={`flex-none ${colour}`} />
                <RowText note={milestone.description}>{milestone.name}</RowText>
                <span className="flex flex-col items-end gap-1">
                  <Chip tint={tint}>{label}</Chip>
                  {milestone.date && <span className="nums text-faint text-label">{milestone.date}</span>}
                </span>
              </Row>
              {milestone.status === 'completed' && (
                <IconButton
                  icon={Pencil}
                  size={18}
                  label={`修改 ${milestone.name} 的日期`}
                  className="at-edge"
                  onClick={() => setEditedMilestone(milestone)}
                />
              )}
            </li>
          )
        })}
      </Rows>
      {editedMilestone && (
        <MilestoneDateEditor
          childId={child.id}
          milestone={editedMilestone}
          onClose={() => setEditedMilestone(undefined)}
        />
      )}
    </section>
  )
}

type MilestoneDateEditorProps = { childId: string; milestone: InfantMilestone; onClose: () => void }

/** Changes the date of a milestone, as users often enter milestones days later, or several at once. */
const MilestoneDateEditor = ({ childId, milestone, onClose }: MilestoneDateEditorProps) => (
  <RecordEditor
    titles={[milestone.name, milestone.name]}
    saveLabel="保存日期"
    draftName={`growth_milestone:${childId}:${milestone.id}`}
    empty={{ date: '' }}
    record={milestone}
    save={({ date }) => saveMilestone(childId, { ...milestone, date })}
    onClose={onClose}
  >
    {({ date }, edit) => (
      <PickerField
        type="date"
        label="达成日期"
        required
        max={getDateKey()}
        value={date}
        onChange={(date) => edit({ date })}
      />
    )}
  </RecordEditor>
)
