import { useState } from 'react'
import { SampleDataNotice } from '@/blocks/profile/SampleDataNotice'
import type { MentalAgeResult, UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import { MENTAL_AGE_DIMENSIONS } from '@/services/prompts/psychology'
import { Button } from '@/ui/buttons'
import { RadarChart } from '@/ui/charts/RadarChart'
import { ScoreBars } from '@/ui/charts/ScoreBars'
import { Bar, Chip, Figure, Ring } from '@/ui/measures'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { ASSUMED_AGE, getEnergyPercent, getMentalAgeVerdict } from './comparison'
import { MentalAgeAnalysis } from './MentalAgeAnalysis'

type MentalAgeResultScreenProps = {
  result: MentalAgeResult
  profile: UserProfile
  onUpdateProfile: UpdateProfile
  onBack: () => void
  onRetest: () => void
}

export function MentalAgeResultScreen({
  result,
  profile,
  onUpdateProfile,
  onBack,
  onRetest,
}: MentalAgeResultScreenProps) {
  const [isAnalysisOpen, setIsAnalysisOpen] = useState(false)
  const realAge = profile.age || ASSUMED_AGE
  const yearsYounger = realAge - result.age
  // Every year counts here, while the verdict ignores up to five. Equal ages count as young.
  const isYoung = yearsYounger >= 0
  const dimensions = MENTAL_AGE_DIMENSIONS.map(([name, label]) => ({ label, value: result.scores[name] }))
  return (
    <PageFrame
      title="心理年龄画像"
      onBack={onBack}
      fill
      actions={
        <Button small onClick={() => setIsAnalysisOpen(true)}>
          AI 解析
        </Button>
      }
    >
      <SampleDataNotice profile={profile} onUpdateProfile={onUpdateProfile} subject="年龄对比" />
      <section className="mt-6 flex flex-wrap items-center gap-5">
        <Ring percent={100} tint="soft" size={120}>
          <Figure size="display">{result.age}</Figure>
          <span className="mt-1.5 text-faint text-micro">Years Old</span>
        </Ring>
        <div className="flex-[1_1_calc(10em*var(--text-zoom))]">
          <p className="text-faint text-label">My Mental Age</p>
          <h2 className="mt-2 font-display font-semibold text-heading leading-relaxed">
            {getMentalAgeVerdict(result.age, realAge)}
          </h2>
        </div>
      </section>
      <p className="mt-5 text-soft">
        实际年龄 {realAge} 岁， 心理年龄比实际年龄{isYoung ? '轻' : '大'} {Math.abs(yearsYounger)} 岁。
      </p>
      {!profile.age && <p className="mt-2 text-faint text-small">还没有填写生日，暂按 {ASSUMED_AGE} 岁比较</p>}

      <Energy isYoung={isYoung} percent={getEnergyPercent(yearsYounger)} />
      <section className="mt-section">
        <SectionHead title="五维心智图谱" subtitle="Mental Dimensions" />
        <RadarChart label="心理画像" axes={dimensions} />
        <ScoreBars
          className="mt-5 grid-cols-2 gap-x-6 gap-y-5 large-text:grid-cols-1"
          scores={dimensions.map(({ label, value }) => ({ name: label, value, percent: value }))}
        />
      </section>
      <Button className="mt-section w-full" onClick={onRetest}>
        重新评估
      </Button>
      {isAnalysisOpen && (
        <MentalAgeAnalysis profile={profile} result={result} onClose={() => setIsAnalysisOpen(false)} />
      )}
    </PageFrame>
  )
}

const Energy = ({ isYoung, percent }: { isYoung: boolean; percent: number }) => (
  <section className="mt-section">
    <SectionHead title="心理能量态">
      <Chip tint={isYoung ? 'jade' : 'ochre'}>{isYoung ? '健康年轻态' : '老年态'}</Chip>
    </SectionHead>
    <Bar label="心理能量态" percent={percent} tint={isYoung ? 'jade' : 'ochre'} />
    {/* The middle mark stands for the real age. */}
    <p aria-hidden className="mt-1 flex justify-between">
      {[0, 1, 2, 3, 4].map((mark) => (
        <i key={mark} className="h-1 w-px bg-line-strong" />
      ))}
    </p>
    <p className="mt-1 flex justify-between text-faint text-label">
      <span>保守稳重</span>
      <span>蓬勃朝气</span>
    </p>
    <p className="mt-4">
      {isYoung
        ? '你的心理状态比实际年龄更具生命力，充满探索未知的热忱。'
        : '你的内心承载了超越年龄的厚重与智慧，表现出更多的审慎与定力。'}
    </p>
  </section>
)
