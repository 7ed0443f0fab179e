import { Trash2 } from 'lucide-react'
import { useState } from 'react'
import { ReadingAdvice } from '@/blocks/wellness/ReadingAdvice'
import { Button, IconButton } from '@/ui/buttons'
import { deleteRecord } from '@/ui/deletion'
import { FieldPair, Form, NumberField, PickerField, TextField } from '@/ui/fields'
import { useChosenDay } from '@/ui/hooks/useChosenDay'
import { createDraft, useDraft } from '@/ui/hooks/useDraft'
import { Chip } from '@/ui/measures'
import { alertDialog, toast } from '@/ui/notices'
import { SectionHead } from '@/ui/PageFrame'
import { LongRows, Row, RowText } from '@/ui/rows'
import { alertIfNotSaved, INPUT_STAYS } from '@/ui/saving'
import { ignoreSecondTap } from '@/ui/secondTap'
import { EmptyState } from '@/ui/states'
import { createId } from '@/utils/ids'
import { parseNumber } from '@/utils/numbers'
import { UnsavedLine, useUnsaved } from '../editing/unsaved'
import type { ChildProfile, GrowthRecord } from '../records/familyRecords'
import { getList } from '../records/parentsCorner'
import { addRecord } from '../records/recordLists'
import { saveExtraConfig } from './extraConfig'

const ADULT_FIELDS = [
  { name: 'weight', label: '体重 (KG)', placeholder: '0.0' },
  { name: 'bodyFat', label: '体脂率 (%)', placeholder: '0' },
  { name: 'sleepHours', label: '睡眠时长 (小时)', placeholder: '0' },
  { name: 'exerciseMinutes', label: '运动时长 (分钟)', placeholder: '0' },
  { name: 'restingHeartRate', label: '静息心率 (次/分)', placeholder: '0' },
  { name: 'bloodPressure', label: '血压 (如 120/80)', placeholder: '120/80' },
] as const

const EMPTY_STATUS = {
  weight: '',
  bodyFat: '',
  sleepHours: '',
  exerciseMinutes: '',
  restingHeartRate: '',
  bloodPressure: '',
}

/** Weight, sleep, blood pressure and other values of an adult, entered by hand. */
export function AdultBody({ child }: { child: ChildProfile }) {
  const stored = { ...EMPTY_STATUS, ...child.extraConfig?.adultPhysical }
  const { fields, isChanged, change, clear } = useUnsaved(stored, `growth_body:${child.id}`)
  // `undefined` marks values that are being typed.
  const typedAt = isChanged ? undefined : stored.lastUpdated
  const save = async () => {
    const adultPhysical = { ...fields, lastUpdated: new Date().toISOString() }
    if (!(await alertIfNotSaved(saveExtraConfig(child.id, { adultPhysical }), INPUT_STAYS))) return
    clear()
    toast('身体状态已更新')
  }
  return (
    <section className="mt-6">
      <SectionHead title="成人身体状态跟踪" />
      <Form onSubmit={save}>
        <FieldPair>
          {ADULT_FIELDS.map(({ name, ...field }) => {
            const Field = name === 'bloodPressure' ? TextField : NumberField
            return <Field key={name} {...field} value={fields[name]} onChange={(text) => change({ [name]: text })} />
          })}
        </FieldPair>
        <ReadingAdvice metric="heart_rate" text={fields.restingHeartRate} typedAt={typedAt} />
        <ReadingAdvice metric="blood_pressure" text={fields.bloodPressure} typedAt={typedAt} />
        <Button kind="primary" type="submit">
          保存身体状态
        </Button>
        {isChanged && <UnsavedLine onRevert={clear} />}
      </Form>
    </section>
  )
}

export const BodyMeasurements = ({ child }: { child: ChildProfile }) => (
  <>
    <MeasurementEntry child={child} />
    <MeasurementHistory child={child} />
  </>
)

function MeasurementEntry({ child }: { child: ChildProfile }) {
  const [storedDraft] = useState(() => createDraft({ height: '', weight: '' }, `growth_measurement:${child.id}`))
  const { draft, edit, clear } = useDraft(storedDraft)
  const { selected: date, select } = useChosenDay()
  const save = async () => {
    const height_cm = parseNumber(draft.height)
    const weight_kg = parseNumber(draft.weight)
    if (height_cm === undefined || weight_kg === undefined) {
      void alertDialog('请填入完整数据')
      return
    }
    const list = getList(child.id, 'growthRecords')
    const record = { id: createId(), date, height_cm, weight_kg }
    // Called before saving, so that a second tap neither adds the measurement again nor reports empty fields.
    clear()
    ignoreSecondTap()
    const isSaved = list && (await alertIfNotSaved(addRecord(list, record), INPUT_STAYS))
    if (!isSaved) edit(draft)
  }
  return (
    <section className="mt-6">
      <SectionHead title={child.currentStage === 'STUDENT' ? '录入生理检测' : '录入体格记录'} />
      <Form onSubmit={save}>
        <FieldPair>
          <NumberField
            label="身高/身长 (CM)"
            placeholder="0.0"
            value={draft.height}
            onChange={(height) => edit({ height })}
          />
          <NumberField
            label="体重 (KG)"
            placeholder="0.0"
            value={draft.weight}
            onChange={(weight) => edit({ weight })}
          />
        </FieldPair>
        <PickerField type="date" label="记录日期" value={date} onChange={select} />
        <Button kind="primary" type="submit">
          保存测量结果
        </Button>
      </Form>
    </section>
  )
}

function MeasurementHistory({ child }: { child: ChildProfile }) {
  const remove = (record: GrowthRecord) => {
    const list = getList(child.id, 'growthRecords')
    // Trimmed, as the date may be empty.
    if (list) deleteRecord(list, record, `${record.date} 的测量`.trim())
  }
  return (
    <section className="mt-section">
      <SectionHead title="历史测量日志" />
      {child.growthRecords.length === 0 ? (
        <EmptyState
          emblem="长"
          heading="暂无生理测量记录"
          text="保存第一次测量后，每次的身高和体重会按日期排在这里。"
        />
      ) : (
        <LongRows
          items={child.growthRecords}
          draw={(record) => (
            <Row as="li" key={record.id}>
              <RowText note={record.date || '未写日期'}>
                <span className="nums">
                  {record.height_cm}cm • {record.weight_kg}kg
                </span>
              </RowText>
              {record.isSample && <Chip>示例</Chip>}
              <IconButton
                icon={Trash2}
                size={18}
                label={`删除 ${record.date} 的测量`}
                className="at-edge"
                onClick={() => remove(record)}
              />
            </Row>
          )}
        />
      )}
    </section>
  )
}
