import { Plus } from 'lucide-react'
import { useState } from 'react'
import { saveRecord } from '@/platform/storedValue'
import { Button } from '@/ui/buttons'
import { askToDelete } from '@/ui/deletion'
import { ChoiceGroup } from '@/ui/fields'
import { useStored } from '@/ui/hooks/useStored'
import { useToday } from '@/ui/hooks/useToday'
import { Bar, Figure } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import { Row, Rows, RowText } from '@/ui/rows'
import { ignoreSecondTap } from '@/ui/secondTap'
import { EmptyState } from '@/ui/states'
import { parseDateKey } from '@/utils/days'
import { GoalCard } from './GoalCard'
import { GoalEditor } from './GoalEditor'
import {
  changeGoal,
  fillGoal,
  findGoal,
  formatGoalProgress,
  formatPercent,
  type Goal,
  type GoalDraft,
  getDoneDays,
  getGoalsOf,
  getPeriodKey,
  goalCheckins,
  goalList,
  PERIODS,
  type PeriodType,
  removeGoal,
  summarizeGoals,
} from './goals'
import { getWeekDateKeys } from './reflections'

async function askToRemove({ id, title }: Goal) {
  const confirmed = await askToDelete('确定要删除这个目标吗？', title)
  if (confirmed) void removeGoal(id)
}

function setStatus({ id }: Goal, status: Goal['status']) {
  // The next goal moves up to the tapped position, where a second tap would hit it.
  ignoreSecondTap()
  void changeGoal(id, () => ({ status }))
}

type GoalsTabProps = { isAdding: boolean; onAddingChange: (isAdding: boolean) => void }

/** The goals of the current week, month or year. */
export function GoalsTab({ isAdding, onAddingChange }: GoalsTabProps) {
  const today = useToday()
  const [periodType, setPeriodType] = useState<PeriodType>('week')
  const periodKey = getPeriodKey(periodType, parseDateKey(today)!)
  const goals = getGoalsOf(useStored(goalList), periodType, periodKey)
  const checkins = useStored(goalCheckins)
  const [openId, setOpenId] = useState<string>()
  const [editedGoal, setEditedGoal] = useState<Goal>()
  const active = goals.filter(({ status }) => status === 'active')
  const archived = goals.filter(({ status }) => status === 'archived')

  const add = (draft: GoalDraft) => saveRecord(goalList, fillGoal({ periodType, periodKey }, draft), 'last')
  // Applies the entered fields to the current version of the goal, which may have changed while its form was open.
  const save = (goal: Goal) => (draft: GoalDraft) =>
    saveRecord(goalList, fillGoal(findGoal(goal.id) ?? goal, draft), 'last')
  return (
    <>
      <ChoiceGroup
        label="周期"
        className="mt-6 grid-cols-3 *:px-2"
        value={periodType}
        options={PERIODS}
        onChange={setPeriodType}
      />
      <section className="mt-8">
        <SectionHead title="当前周期">
          <span className="nums text-small text-soft">{periodKey}</span>
        </SectionHead>
        <GoalCompletionSummary goals={goals} />
      </section>
      {active.length > 0 ? (
        <Rows as="ul" className="mt-6 border-line border-t">
          {active.map((goal) => (
            <GoalCard
              key={goal.id}
              goal={goal}
              recentDays={getWeekDateKeys(today)}
              doneDays={getDoneDays(checkins, goal.id)}
              isOpen={goal.id === openId}
              onToggle={() => setOpenId(goal.id === openId ? undefined : goal.id)}
              onEdit={() => setEditedGoal(goal)}
              onArchive={() => setStatus(goal, 'archived')}
              onDelete={() => askToRemove(goal)}
            />
          ))}
        </Rows>
      ) : (
        <EmptyState fills emblem="志" heading="还没有目标，先写下一个清晰可行动的目标，再开始追踪。">
          <Button small icon={Plus} onClick={() => onAddingChange(true)}>
            新建目标
          </Button>
        </EmptyState>
      )}
      {archived.length > 0 && (
        <section className="mt-section">
          <SectionHead title="已归档">
            <span className="nums text-small text-soft">{archived.length} 条</span>
          </SectionHead>
          <Rows as="ul">
            {archived.map((goal) => (
              <Row key={goal.id} as="li">
                <RowText written="title" note={formatGoalProgress(goal)}>
                  {goal.title}
                </RowText>
                <Button kind="link" aria-label={`取消归档 ${goal.title}`} onClick={() => setStatus(goal, 'active')}>
                  取消归档
                </Button>
                <Button
                  kind="link"
                  className="text-cinnabar"
                  aria-label={`删除 ${goal.title}`}
                  onClick={() => askToRemove(goal)}
                >
                  删除
                </Button>
              </Row>
            ))}
          </Rows>
        </section>
      )}
      {isAdding && <GoalEditor title="新建目标" onClose={() => onAddingChange(false)} onSave={add} />}
      {editedGoal && (
        <GoalEditor
          title="编辑目标"
          goal={editedGoal}
          onClose={() => setEditedGoal(undefined)}
          onSave={save(editedGoal)}
        />
      )}
    </>
  )
}

function GoalCompletionSummary({ goals }: { goals: readonly Goal[] }) {
  const { total, completed, overall } = summarizeGoals(goals)
  return (
    <>
      <h3 className="text-faint text-label">完成统计</h3>
      <p className="mt-1 flex flex-wrap items-baseline justify-between gap-x-3 text-small text-soft">
        <span className="nums">
          已完成 {completed} / {total} · 总体{' '}
        </span>
        <Figure size="display" className="text-paper">
          {formatPercent(overall)}
        </Figure>
      </p>
      <Bar percent={overall * 100} tint="jade" label="总体进度" className="mt-4" />
    </>
  )
}
