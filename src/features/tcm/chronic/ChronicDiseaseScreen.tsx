import { Bullets } from '@/ui/Bullets'
import { Chip } from '@/ui/measures'
import { NamedText } from '@/ui/NamedText'
import { PageFooter, PageFrame, SectionHead } from '@/ui/PageFrame'
import { Panel } from '@/ui/Panel'
import { ScreenFailure } from '@/ui/states'
import { CHRONIC_DISEASES, splitPhrases } from './chronicDiseases'

type ChronicDiseaseScreenProps = { name: string; onBack: () => void }

export function ChronicDiseaseScreen({ name, onBack }: ChronicDiseaseScreenProps) {
  const disease = CHRONIC_DISEASES.find((each) => each.name === name)
  if (!disease) return <ScreenFailure heading="这里暂时没有内容" onBack={onBack} />
  const emergencies = splitPhrases(disease.notes).filter((phrase) => phrase.includes('拨打120'))
  return (
    <PageFrame title={disease.name} onBack={onBack}>
      {emergencies.length > 0 && <Bullets lines={emergencies} className="mt-6 text-body text-cinnabar" />}
      <p className="mt-6">
        <Chip>{disease.type}</Chip>
      </p>
      <dl className="facts-grid mt-5 border-line border-b text-soft">
        <NamedText name="主要致病因素">{disease.riskFactors}</NamedText>
        <NamedText name="典型症状">{disease.symptoms}</NamedText>
      </dl>
      <Advice
        title="防治策略"
        english="(Prevention)"
        facts={[
          ['早期预防', disease.prevention],
          ['医学治疗', disease.treatment],
        ]}
      />
      <Advice
        title="生活方式"
        english="(Lifestyle)"
        facts={[
          ['膳食建议', disease.diet],
          ['运动建议', disease.exercise],
        ]}
      />
      <Panel as="section" className="mt-section">
        <h2 className="font-display font-semibold text-heading">医嘱与注意事项</h2>
        {/* One quotation that begins in the first line and ends in the last. */}
        <Bullets lines={splitPhrases(`「 ${disease.notes} 」`)} className="mt-2 text-body" />
      </Panel>
      <PageFooter lines={['这些内容帮助了解疾病，诊断和用药请听医生的。']} />
    </PageFrame>
  )
}

type AdviceProps = { title: string; english: string; facts: readonly (readonly [name: string, text: string])[] }

const Advice = ({ title, english, facts }: AdviceProps) => (
  <section className="mt-section">
    <SectionHead title={title} subtitle={english} />
    <dl className="grid gap-6 text-soft">
      {facts.map(([name, text]) => (
        <NamedText key={name} name={name}>
          <Bullets lines={splitPhrases(text)} />
        </NamedText>
      ))}
    </dl>
  </section>
)
