import { Plus } from 'lucide-react'
import { useMemo, useState } from 'react'
import { Button, IconButton } from '@/ui/buttons'
import { asOptions, FieldPair, SelectField, TextArea, TextField } from '@/ui/fields'
import { Chip } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import { LongRows, Row } from '@/ui/rows'
import { EmptyState } from '@/ui/states'
import { RecordEditor } from '../editing/RecordEditor'
import { type CapabilityPlan, type ChildProfile, PLAN_FREQUENCIES, PLAN_PRIORITIES } from '../records/familyRecords'
import { addCapabilityPlan, removeCapabilityPlan, updateCapabilityPlan } from '../records/parentsCorner'
import { byEarliest } from '../records/recordLists'
import { DateRangeText, RecordActions } from './PlannerRow'
import { DateRangeFields, ListedField } from './plannerFields'

/** An adult's plans for improving their capabilities: what to practise, and how often. */
export function CapabilityPlans({ child }: { child: ChildProfile }) {
  const [editor, setEditor] = useState<{ plan?: CapabilityPlan }>()
  const plans = useMemo(() => child.capabilityPlans.toSorted(byEarliest('startDate')), [child.capabilityPlans])
  return (
    <section className="mt-section">
      <SectionHead title="能力提升规划">
        <IconButton icon={Plus} label="新增规划" className="at-edge" onClick={() => setEditor({})} />
      </SectionHead>
      {plans.length === 0 && (
        <EmptyState emblem="进" heading="暂无能力提升规划" text="挑一件想练好的事，定下多久做一次。">
          <Button icon={Plus} onClick={() => setEditor({})}>
            新增规划
          </Button>
        </EmptyState>
      )}
      <LongRows
        items={plans}
        draw={(plan) => (
          <CapabilityPlanCard key={plan.id} child={child} plan={plan} onEdit={() => setEditor({ plan })} />
        )}
      />
      {editor && <PlanEditor child={child} {...editor} onClose={() => setEditor(undefined)} />}
    </section>
  )
}

type CapabilityPlanCardProps = { child: ChildProfile; plan: CapabilityPlan; onEdit: () => void }

function CapabilityPlanCard({ child, plan, onEdit }: CapabilityPlanCardProps) {
  const goal = child.stageGoals.find(({ id }) => id === plan.goalId)
  return (
    <Row as="li" className="items-start">
      <div className="min-w-0 flex-[1_1_calc(5em*var(--text-zoom))] [overflow-wrap:anywhere]">
        <p>{plan.title}</p>
        <p className="text-small text-soft">{plan.focusArea || '能力方向'}</p>
        <p className="my-1.5 flex flex-wrap gap-1.5">
          <Chip>{plan.frequency}</Chip>
          <Chip>{plan.priority}</Chip>
        </p>
        <p className="nums text-faint text-label">
          <DateRangeText {...plan} />
        </p>
        {goal && <p className="text-label text-soft">关联目标：{goal.title}</p>}
      </div>
      <RecordActions
        name={plan.title}
        onEdit={onEdit}
        removal={{ question: '确定删除规划？', remove: () => removeCapabilityPlan(child.id, plan.id) }}
      />
    </Row>
  )
}

const FREQUENCY_OPTIONS = asOptions(PLAN_FREQUENCIES)
const PRIORITY_OPTIONS = asOptions(PLAN_PRIORITIES)
/** Only the form shows the status. */
const STATUS_OPTIONS = [
  { value: 'ACTIVE', label: '进行中' },
  { value: 'PAUSED', label: '暂停' },
  { value: 'DONE', label: '已完成' },
] as const

/** In the form, `goalId` is empty if the plan belongs to no goal, as a select needs a text. */
type PlanFields = Omit<CapabilityPlan, 'id' | 'goalId'> & { goalId: string }

const EMPTY_PLAN: PlanFields = {
  title: '',
  focusArea: '',
  frequency: '每周',
  goalId: '',
  startDate: '',
  endDate: '',
  priority: '中',
  status: 'ACTIVE',
  note: '',
}

type PlanEditorProps = { child: ChildProfile; plan?: CapabilityPlan; onClose: () => void }

function PlanEditor({ child, plan, onClose }: PlanEditorProps) {
  const save = (entered: PlanFields) => {
    const fields = { ...entered, goalId: entered.goalId || undefined }
    return plan ? updateCapabilityPlan(child.id, plan.id, fields) : addCapabilityPlan(child.id, fields)
  }
  return (
    <RecordEditor
      titles={['Create Plan', 'Update Plan']}
      saveLabel="Save Plan"
      draftName={`growth_plan:${plan?.id ?? child.id}`}
      empty={EMPTY_PLAN}
      record={plan}
      findProblem={({ title }) => (title.trim() ? undefined : '请填入计划名称')}
      save={save}
      onClose={onClose}
    >
      {(fields, edit) => (
        <>
          <TextField
            label="计划名称"
            placeholder="如：英语口语提升"
            value={fields.title}
            onChange={(title) => edit({ title })}
          />
          <FieldPair>
            <TextField
              label="能力方向"
              placeholder="如：沟通表达"
              value={fields.focusArea}
              onChange={(focusArea) => edit({ focusArea })}
            />
            <SelectField
              label="频率"
              value={fields.frequency}
              options={FREQUENCY_OPTIONS}
              onChange={(frequency) => edit({ frequency })}
            />
          </FieldPair>
          <ListedField
            label="关联阶段目标"
            none="未关联目标"
            value={fields.goalId}
            options={child.stageGoals.map(({ id, title }) => ({ value: id, label: title }))}
            onChange={(goalId) => edit({ goalId })}
          />
          <DateRangeFields period={fields} isNew={!plan} edit={edit} />
          <FieldPair>
            <SelectField
              label="优先级"
              value={fields.priority}
              options={PRIORITY_OPTIONS}
              onChange={(priority) => edit({ priority })}
            />
            <SelectField
              label="状态"
              value={fields.status}
              options={STATUS_OPTIONS}
              onChange={(status) => edit({ status })}
            />
          </FieldPair>
          <TextArea
            label="备注"
            showLabel
            placeholder="记录计划要点..."
            value={fields.note}
            onChange={(note) => edit({ note })}
          />
        </>
      )}
    </RecordEditor>
  )
}
