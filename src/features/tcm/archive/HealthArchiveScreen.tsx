import { ChevronDown, ChevronUp, FileHeart } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { HelpInDanger } from '@/blocks/chat/HelpInDanger'
import { saveFields } from '@/platform/storedValue'
import { withoutSamplePerson } from '@/services/profile/samplePerson'
import type { UserProfile } from '@/services/profile/userProfile'
import { bodyMetrics } from '@/services/wellness/bodyMetrics'
import { useUrgentAdvice } from '@/services/wellness/useUrgentAdvice'
import { Button } from '@/ui/buttons'
import { EditorSheet } from '@/ui/EditorSheet'
import { TextArea } from '@/ui/fields'
import { useStored } from '@/ui/hooks/useStored'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { Row, Rows } from '@/ui/rows'
import { getWeightRisk, healthArchive } from './healthArchive'

type Field = {
  id: string
  label: string
  unit?: string
  /** Shown while the field has no text. */
  empty?: string
  /** For feelings and symptoms: shows emergency numbers beside the text. */
  offersHelp?: boolean
}

const HISTORY: readonly Field[] = [
  { id: 'medicalHistory', label: '既往史' },
  { id: 'familyHistory', label: '家族史' },
  { id: 'surgeryHistory', label: '手术史' },
  { id: 'medicationHistory', label: '用药史' },
]
const LIFESTYLE: readonly Field[] = [
  { id: 'smoking', label: '抽烟情况' },
  { id: 'drinking', label: '饮用情况' },
  { id: 'diet', label: '饮食情况' },
  { id: 'psychological', label: '心理情况', offersHelp: true },
  { id: 'sleep', label: '睡眠情况' },
  { id: 'exercise', label: '运动情况' },
]
const ETHNICITY: Field = { id: 'ethnicity', label: '民族', empty: '未填写' }
const WAIST: Field = { id: 'waistCm', label: '腰围', unit: '厘米', empty: '未填写' }
const INTENSITY: Field = { id: 'activityIntensity', label: '体力劳动强度', empty: '未填写' }
const RISK: Field = { id: 'healthRisk', label: '健康风险' }
const SYMPTOMS: Field = { id: 'adverseSymptoms', label: '不良症状', offersHelp: true }

const GENDERS = { male: '男', female: '女' }
const FILL_IN_BODY_METRICS = '前往身体指标填写'

type HealthArchiveScreenProps = { profile: UserProfile; onBack: () => void; onOpenBodyMetrics: () => void }

export function HealthArchiveScreen({ profile, onBack, onOpenBodyMetrics }: HealthArchiveScreenProps) {
  const archive = useStored(healthArchive)
  const metrics = useStored(bodyMetrics)
  const urgentTitles = useUrgentAdvice().map(({ title }) => title)
  const { gender, birthday = '' } = withoutSamplePerson(profile)
  const [edited, setEdited] = useState<Field>()

  const renderRow = (field: Field, defaultValue = '') => (
    <ArchiveRow
      key={field.id}
      label={field.label}
      value={withUnit(archive[field.id], field.unit) || defaultValue}
      empty={field.empty ?? '-'}
      onTap={() => setEdited(field)}
    />
  )
  return (
    <PageFrame
      title="健康档案"
      onBack={onBack}
      actions={<FileHeart size={20} className="mr-3 text-faint" aria-hidden />}
    >
      <Section title="基本信息">
        <ArchiveRow label="性别" value={gender ? GENDERS[gender] : ''} empty="请选择" />
        <ArchiveRow label="出生日期" value={birthday} empty="请选择" />
        {renderRow(ETHNICITY)}
        <ArchiveRow
          label="身高"
          value={withUnit(metrics.height, '厘米')}
          empty={FILL_IN_BODY_METRICS}
          onTap={onOpenBodyMetrics}
        />
        <ArchiveRow
          label="体重"
          value={withUnit(metrics.weight, 'kg')}
          empty={FILL_IN_BODY_METRICS}
          onTap={onOpenBodyMetrics}
        />
        {renderRow(WAIST, withUnit(metrics.waist, WAIST.unit))}
        {renderRow(INTENSITY)}
      </Section>
      <Section title="健康信息">{HISTORY.map((field) => renderRow(field))}</Section>
      <Section title="健康状态">
        {renderRow(RISK, urgentTitles.join('、') || getWeightRisk(metrics))}
        {renderRow(SYMPTOMS)}
      </Section>
      <Section title="生活状况">{LIFESTYLE.map((field) => renderRow(field))}</Section>
      <p className="sticky -bottom-section large-text:static -mx-gutter mt-section -mb-section border-line border-t bg-ground px-gutter py-3 text-faint text-label">
        这里填写的内容保存在本机，导出的备份文件也包含它们，请妥善保管。
      </p>
      {edited && (
        <FieldEditor
          key={edited.id}
          field={edited}
          saved={archive[edited.id] ?? ''}
          onClose={() => setEdited(undefined)}
        />
      )}
    </PageFrame>
  )
}

const withUnit = (value: string | undefined, unit: string | undefined) =>
  value && unit ? `${value} ${unit}` : (value ?? '')

function Section({ title, children }: { title: string; children: ReactNode }) {
  const [isOpen, setIsOpen] = useState(true)
  return (
    <section className="mt-section first:mt-6">
      <SectionHead title={title} />
      {isOpen && <Rows>{children}</Rows>}
      <Button
        kind="link"
        icon={isOpen ? ChevronUp : ChevronDown}
        aria-expanded={isOpen}
        aria-label={`${isOpen ? '收起' : '展开详细信息'}：${title}`}
        onClick={() => setIsOpen(!isOpen)}
      >
        {isOpen ? '收起' : '展开详细信息'}
      </Button>
    </section>
  )
}

type ArchiveRowProps = { label: string; value: string; empty?: string; onTap?: () => void }

const ArchiveRow = ({ label, value, empty, onTap }: ArchiveRowProps) => (
  <Row as={onTap ? 'button' : 'div'} onClick={onTap}>
    <span className="text-small text-soft">{label}</span>
    <span
      className={`min-w-0 flex-[1_1_calc(8em*var(--text-zoom))] whitespace-pre-wrap text-right wrap-anywhere ${value ? '' : 'text-faint'}`}
    >
      {value || empty}
    </span>
  </Row>
)

type FieldEditorProps = { field: Field; saved: string; onClose: () => void }

function FieldEditor({ field: { id, label, offersHelp }, saved, onClose }: FieldEditorProps) {
  const [text, setText] = useState(saved)
  return (
    <EditorSheet
      title={label}
      saveLabel="确认保存"
      cancelButton={null}
      onClose={onClose}
      changed={text !== saved}
      save={() => saveFields(healthArchive, { [id]: text })}
    >
      <div>
        <p className="mb-2 text-faint text-label">修改信息</p>
        <TextArea label={label} autoFocus rows={4} placeholder={`请输入${label}...`} value={text} onChange={setText} />
        {offersHelp && <HelpInDanger always text={text} className="mt-3" />}
      </div>
    </EditorSheet>
  )
}
