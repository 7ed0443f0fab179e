import { Plus } from 'lucide-react'
import { useMemo, useState } from 'react'
import { Button } from '@/ui/buttons'
import { asOptions, SelectField, TextArea, TextField } from '@/ui/fields'
import { Chip } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import { LongRows } from '@/ui/rows'
import { alertIfNotSaved } from '@/ui/saving'
import { EmptyState } from '@/ui/states'
import { RecordEditor } from '../editing/RecordEditor'
import { type ChildProfile, GOAL_TYPES, type StageGoal } from '../records/familyRecords'
import { addStageGoal, removeStageGoal, updateStageGoal } from '../records/parentsCorner'
import { byEarliest } from '../records/recordLists'
import { DateRangeText, PlannerRow } from './PlannerRow'
import { DateRangeFields, SwitchLine } from './plannerFields'

const sortGoals = (goals: readonly StageGoal[]) =>
  goals.toSorted(byEarliest('startDate')).sort((one, other) => Number(other.isPrimary) - Number(one.isPrimary))

/** The goals of an adult for the current stage of life, with the primary one first. */
export function StageGoals({ child }: { child: ChildProfile }) {
  const [editor, setEditor] = useState<{ goal?: StageGoal }>()
  const goals = useMemo(() => sortGoals(child.stageGoals), [child.stageGoals])
  return (
    <section className="mt-6">
      <SectionHead title="阶段目标">
        <Button kind="link" icon={Plus} onClick={() => setEditor({})}>
          新增目标
        </Button>
      </SectionHead>
      {goals.length === 0 && (
        <EmptyState emblem="志" heading="还没有阶段目标" text="写下这个阶段最想做到的事，规划可以围着它展开。">
          <Button icon={Plus} onClick={() => setEditor({})}>
            Setup Stage Goal
          </Button>
        </EmptyState>
      )}
      <LongRows
        items={goals}
        draw={(goal) => (
          <PlannerRow
            key={goal.id}
            name={goal.title}
            note={
              <>
                {goal.goalType} · <DateRangeText {...goal} />
              </>
            }
            onEdit={() => setEditor({ goal })}
            removal={{ question: '确定删除目标？', remove: () => removeStageGoal(child.id, goal.id) }}
          >
            {goal.isPrimary ? (
              <Chip>主目标</Chip>
            ) : (
              <Button
                kind="link"
                onClick={() => alertIfNotSaved(updateStageGoal(child.id, goal.id, { isPrimary: true }))}
              >
                设为主目标
              </Button>
            )}
          </PlannerRow>
        )}
      />
      {editor && <GoalEditor child={child} {...editor} onClose={() => setEditor(undefined)} />}
    </section>
  )
}

const GOAL_TYPE_OPTIONS = asOptions(GOAL_TYPES)

type GoalEditorProps = { child: ChildProfile; goal?: StageGoal; onClose: () => void }

function GoalEditor({ child, goal, onClose }: GoalEditorProps) {
  const empty: Omit<StageGoal, 'id'> = {
    title: '',
    goalType: '短期',
    startDate: '',
    endDate: '',
    isPrimary: child.stageGoals.length === 0,
    note: '',
  }
  return (
    <RecordEditor
      titles={['Create Goal', 'Update Goal']}
      saveLabel="Save Goal"
      draftName={`growth_goal:${goal?.id ?? child.id}`}
      empty={empty}
      record={goal}
      findProblem={({ title }) => (title.trim() ? undefined : '请填入目标名称')}
      save={(fields) => (goal ? updateStageGoal(child.id, goal.id, fields) : addStageGoal(child.id, fields))}
      onClose={onClose}
    >
      {(fields, edit) => (
        <>
          <TextField
            label="目标名称"
            placeholder="如：晋升为高级工程师"
            value={fields.title}
            onChange={(title) => edit({ title })}
          />
          <SelectField
            label="目标阶段"
            value={fields.goalType}
            options={GOAL_TYPE_OPTIONS}
            onChange={(goalType) => edit({ goalType })}
          />
          <SwitchLine
            label="设为主目标"
            note="默认展示"
            checked={fields.isPrimary}
            onChange={(isPrimary) => edit({ isPrimary })}
          />
          <DateRangeFields period={fields} isNew={!goal} edit={edit} />
          <TextArea
            label="备注"
            showLabel
            placeholder="补充目标要点..."
            value={fields.note}
            onChange={(note) => edit({ note })}
          />
        </>
      )}
    </RecordEditor>
  )
}
