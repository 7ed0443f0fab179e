import { NotebookPen, Plus } from 'lucide-react'
import { useMemo, useState } from 'react'
import { Button, IconButton } from '@/ui/buttons'
import { TextArea, TextField } from '@/ui/fields'
import { SectionHead } from '@/ui/PageFrame'
import { LongRows } from '@/ui/rows'
import { EmptyState } from '@/ui/states'
import { RecordEditor } from '../editing/RecordEditor'
import type { ChildProfile, SelfReview } from '../records/familyRecords'
import { addSelfReview, removeSelfReview, updateSelfReview } from '../records/parentsCorner'
import { byNewest } from '../records/recordLists'
import { PlannerRow } from './PlannerRow'
import { addNewType, DayField, isScoreEntered, readScore, ScoreField, TypeField, type TypeList } from './plannerFields'
import { type ExpandedTrends, ScoreTrends } from './ScoreTrends'

export const DEFAULT_REVIEW_TYPES = ['月度复盘', '阶段总结', '专项评估', '能力测评', '目标回顾']

type SelfReviewsProps = { child: ChildProfile; reviewTypes: TypeList; expanded: ExpandedTrends }

/** Self reviews of an adult: each scores one capability. */
export function SelfReviews({ child, reviewTypes, expanded }: SelfReviewsProps) {
  const [editor, setEditor] = useState<{ review?: SelfReview }>()
  const reviews = useMemo(() => child.selfReviews.toSorted(byNewest('reviewDate')), [child.selfReviews])
  return (
    <section className="mt-6">
      <SectionHead title="自我评价">
        <IconButton icon={Plus} label="新增评价" className="at-edge" onClick={() => setEditor({})} />
      </SectionHead>
      <ScoreTrends child={child} expanded={expanded} />
      <div className="mt-6 border-line border-t">
        {reviews.length === 0 && (
          <EmptyState emblem="省" heading="暂无评价记录" text="给自己的一项能力打个分，过一阵再回头看。">
            <Button icon={Plus} onClick={() => setEditor({})}>
              新增评价
            </Button>
          </EmptyState>
        )}
        <LongRows
          items={reviews}
          draw={(review) => (
            <PlannerRow
              key={review.id}
              sign={<NotebookPen size={20} className="flex-none text-faint" />}
              name={`${review.focusArea} · ${review.score}分`}
              note={`${review.reviewDate} · ${review.reviewType}`}
              onEdit={() => setEditor({ review })}
              removal={{ question: '确定删除评价记录？', remove: () => removeSelfReview(child.id, review.id) }}
            />
          )}
        />
      </div>
      {editor && (
        <ReviewEditor childId={child.id} reviewTypes={reviewTypes} {...editor} onClose={() => setEditor(undefined)} />
      )}
    </section>
  )
}

const EMPTY_REVIEW = {
  focusArea: '',
  score: '',
  reviewDate: '',
  type: '月度复盘',
  newType: '',
  reflection: '',
  nextStep: '',
}

type ReviewEditorProps = { childId: string; reviewTypes: TypeList; review?: SelfReview; onClose: () => void }

function ReviewEditor({ childId, reviewTypes, review, onClose }: ReviewEditorProps) {
  const save = ({ type, newType, ...entered }: typeof EMPTY_REVIEW) => {
    const fields = {
      ...entered,
      score: readScore(entered.score, review?.score),
      reviewType: addNewType({ type, newType }, reviewTypes),
    }
    return review ? updateSelfReview(childId, review.id, fields) : addSelfReview(childId, fields)
  }
  return (
    <RecordEditor
      titles={['Self Review', 'Edit Review']}
      saveLabel="Submit Review"
      draftName={`growth_review:${review?.id ?? childId}`}
      empty={EMPTY_REVIEW}
      record={review && { ...review, score: String(review.score), type: review.reviewType }}
      findProblem={({ focusArea, score }) =>
        focusArea.trim() && isScoreEntered(score, review?.score) ? undefined : '请填入完整信息'
      }
      save={save}
      onClose={onClose}
    >
      {(fields, edit) => (
        <>
          <TextField
            label="能力方向"
            placeholder="如：表达沟通"
            value={fields.focusArea}
            onChange={(focusArea) => edit({ focusArea })}
          />
          <ScoreField
            label="自评得分"
            value={fields.score}
            earlier={review?.score}
            onChange={(score) => edit({ score })}
          />
          <DayField
            label="评价日期"
            value={fields.reviewDate}
            isNew={!review}
            onChange={(reviewDate) => edit({ reviewDate })}
          />
          <TypeField
            label="评价类型"
            none="选择评价类型"
            addHint="新增评价类型"
            list={reviewTypes}
            chosen={fields}
            edit={edit}
          />
          <TextArea
            label="自我反思"
            showLabel
            placeholder="记录本次评价的体会..."
            value={fields.reflection}
            onChange={(reflection) => edit({ reflection })}
          />
          <TextArea
            label="下一步行动"
            showLabel
            placeholder="如：每周3次口语练习"
            value={fields.nextStep}
            onChange={(nextStep) => edit({ nextStep })}
          />
        </>
      )}
    </RecordEditor>
  )
}
