import { ChevronRight } from 'lucide-react'
import { useState } from 'react'
import { SampleDataNotice } from '@/blocks/profile/SampleDataNotice'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import { ChoiceGroup } from '@/ui/fields'
import { Chip, Chips } from '@/ui/measures'
import { PageFrame } from '@/ui/PageFrame'
import { Row, Rows, RowText } from '@/ui/rows'
import { SearchField } from '@/ui/SearchField'
import { EmptyState } from '@/ui/states'
import { DISEASE_TYPES, findDiseases } from './chronicDiseases'
import { getChronicLifeStage } from './chronicLifeStages'

const FILTERS = [{ value: '', label: '全部' }, ...DISEASE_TYPES.map((type) => ({ value: type, label: type }))]

type ChronicPreventionScreenProps = {
  profile: UserProfile
  onUpdateProfile: UpdateProfile
  onBack: () => void
  onOpen: (name: string) => void
}

/** Advice on prevention at the user's age, and a searchable list of diseases. */
export function ChronicPreventionScreen({ profile, onUpdateProfile, onBack, onOpen }: ChronicPreventionScreenProps) {
  const [text, setText] = useState('')
  const [type, setType] = useState('')
  const diseases = findDiseases({ text, type })
  return (
    <PageFrame title="Chronic Prevention" subtitle="慢病防治全面指南" onBack={onBack}>
      <SampleDataNotice profile={profile} onUpdateProfile={onUpdateProfile} subject="适合你年龄的重点" />
      <Stage age={profile.age} />
      <div className="mt-section">
        <SearchField name="搜索疾病" placeholder="搜索疾病名称或危险因素..." value={text} onChange={setText} />
      </div>
      <ChoiceGroup
        label="疾病类型"
        className="mt-5 grid-flow-row-dense grid-cols-3 *:px-1 large-text:grid-cols-1"
        value={type}
        options={FILTERS}
        onChange={setType}
      />
      <Rows className="mt-4">
        {diseases.map((disease) => (
          <Row as="button" key={disease.name} onClick={() => onOpen(disease.name)}>
            <RowText note={disease.type}>{disease.name}</RowText>
            <ChevronRight size={18} className="text-faint" />
          </Row>
        ))}
      </Rows>
      {diseases.length === 0 && (
        <EmptyState emblem="医" heading="没有找到这样的疾病" text="换一个名称或危险因素，或者看看全部类型。" />
      )}
    </PageFrame>
  )
}

function Stage({ age }: { age: number }) {
  const { title, focus, advice, keyDiseases } = getChronicLifeStage(age)
  return (
    <section className="mt-6">
      <Chip>Your Stage</Chip>
      <h2 className="mt-3 font-display font-semibold text-title">{title}</h2>
      <p className="mt-2">重点关注: {focus}</p>
      <p className="mt-2 text-body text-soft">{advice}</p>
      <h3 className="mt-5 text-faint text-label">高风险项</h3>
      <Chips words={keyDiseases} className="mt-2" />
    </section>
  )
}
