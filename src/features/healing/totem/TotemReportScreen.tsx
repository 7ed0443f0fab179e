import { AiPanel } from '@/blocks/ai/AiPanel'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { clampTotemScore, findSharedTags, findTotems, type Totem } from '@/services/catalogue/totems'
import { withoutSamplePerson } from '@/services/profile/samplePerson'
import { DEFAULT_TOTEM_RESULT } from '@/services/profile/testResults'
import type { TotemGuardianResult, UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import { generateTotemAnalysis } from '@/services/prompts/totem'
import { Bullets } from '@/ui/Bullets'
import { Button } from '@/ui/buttons'
import { RadarChart } from '@/ui/charts/RadarChart'
import { Facts } from '@/ui/Facts'
import { Chips } from '@/ui/measures'
import { NamedText } from '@/ui/NamedText'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { EmptyState } from '@/ui/states'
import { TotemCrystalIcon, TotemIcon, TotemSymbolIcon } from './TotemIcons'
import { TOTEM_DIMENSIONS, type TotemDimension } from './totemQuestions'

type TotemReportScreenProps = {
  profile: UserProfile
  result: TotemGuardianResult
  useAIInterpretation: boolean
  onUpdateProfile: UpdateProfile
  onBack: () => void
  onRetest: () => void
}

/** The complete test result: both totems with their crystals and symbol, and an AI analysis. */
export function TotemReportScreen({ onBack, onRetest, ...analysisProps }: TotemReportScreenProps) {
  const { result } = analysisProps
  const { animal, plant, symbol, crystals } = findTotems(result)
  return (
    // Stays mounted while a repeated test covers it. The new `key` then remounts it, so that it starts at the top.
    <PageFrame key={result.lastUpdated} title="图腾守护报告" onBack={onBack} fill>
      {animal && plant ? (
        <>
          <Headline animal={animal} plant={plant} symbolName={symbol?.name} result={result} />
          <Scores result={result} />
          <TotemPart kind="力量动物" totem={animal} strengths="能量特质" weaknesses="阴影提醒" />
          <TotemPart kind="植物图腾" totem={plant} strengths="疗愈方向" weaknesses="成长盲点" />
          {crystals.length > 0 && (
            <section className="mt-section">
              <SectionHead title="守护资源推荐" />
              <div className="grid gap-8">
                {crystals.map((crystal) => (
                  <article key={crystal.id}>
                    <div className="flex items-center gap-4">
                      <TotemCrystalIcon {...crystal} className="size-14 flex-none" />
                      <div>
                        <h3 className="font-display font-semibold text-heading">{crystal.name}</h3>
                        <p className="mt-1 text-small text-soft">{crystal.energy}</p>
                      </div>
                    </div>
                    <dl className="mt-4 grid gap-3 text-small">
                      <NamedText name="契合">{describeFit(findSharedTags(crystal, animal, plant))}</NamedText>
                      <NamedText name="使用方法">{crystal.usage.join('；')}</NamedText>
                      <NamedText name="佩戴建议">{crystal.wear.join('；')}</NamedText>
                    </dl>
                  </article>
                ))}
              </div>
            </section>
          )}
          {symbol && (
            <section className="mt-section">
              <SectionHead title={`调频符号 · ${symbol.name}`} />
              <TotemSymbolIcon id={symbol.id} className="mx-auto my-4 size-24 text-soft" />
              <p>{symbol.design}</p>
              <p className="mt-2 text-soft">{symbol.principle}</p>
              <Points title="适用场景" lines={symbol.scenes} />
              <Points title="调频步骤" lines={symbol.practice} />
            </section>
          )}
          <Analysis {...analysisProps} animal={animal} plant={plant} />
        </>
      ) : (
        <EmptyState emblem="灵" heading="这份结果读不出来" text="重新测试后，这里会有你的守护组合。" />
      )}
      <Button className="mt-section w-full" onClick={onRetest}>
        重新测试
      </Button>
    </PageFrame>
  )
}

type HeadlineProps = { animal: Totem; plant: Totem; symbolName: string | undefined; result: TotemGuardianResult }

function Headline({ animal, plant, symbolName, result }: HeadlineProps) {
  const updated = new Date(result.lastUpdated)
  const date = Number.isNaN(updated.getTime()) ? '—' : updated.toLocaleDateString()
  return (
    <section className="mt-6">
      <div className="flex gap-4">
        {[animal, plant].map(({ id, icon, color }) => (
          <span
            key={id}
            className="grid size-18 place-items-center rounded-full border"
            style={{ borderColor: color, color }}
          >
            <TotemIcon id={id} fallback={icon} className="size-11 text-[2.25rem]" />
          </span>
        ))}
      </div>
      <p className="mt-5 text-faint text-label">你的守护组合</p>
      <h2 className="font-display font-semibold text-display">
        {animal.name} × {plant.name}
      </h2>
      <p className="mt-3 text-soft">
        {[animal.energyTags[0], plant.energyTags[0], symbolName].filter(Boolean).join(' · ')}
      </p>
      <p className="nums mt-2 text-faint text-label">
        {result === DEFAULT_TOTEM_RESULT ? '示例图腾，测试后显示你的守护组合' : `更新：${date} · 已保存到全局配置`}
      </p>
    </section>
  )
}

function Scores({ result }: { result: TotemGuardianResult }) {
  const scores = Object.entries(TOTEM_DIMENSIONS).map(([dimension, name]) => ({
    name,
    value: clampTotemScore(result.dimensionScores[dimension as TotemDimension]),
  }))
  return (
    <section className="mt-section">
      <SectionHead title="属性雷达图" />
      <RadarChart label="三个维度的得分" axes={scores.map(({ name, value }) => ({ label: name, value }))} />
      <Facts facts={scores} columns={3} className="mt-4" />
    </section>
  )
}

type TotemPartProps = { kind: string; totem: Totem; strengths: string; weaknesses: string }

const TotemPart = ({ kind, totem, strengths, weaknesses }: TotemPartProps) => (
  <section className="mt-section">
    <SectionHead title={`${kind} · ${totem.name}`} />
    <p className="leading-relaxed">{totem.meaning}</p>
    <Tags title={strengths} tags={totem.traits} />
    <Tags title={weaknesses} tags={totem.shadow} />
    <p className="mt-4 text-faint text-label">{totem.background}</p>
  </section>
)

const Tags = ({ title, tags }: { title: string; tags: readonly string[] }) => (
  <div className="mt-4">
    <h3 className="text-faint text-label">{title}</h3>
    <Chips words={tags} className="mt-2" />
  </div>
)

const Points = ({ title, lines }: { title: string; lines: readonly string[] }) => (
  <div className="mt-4">
    <h3 className="mb-2 text-faint text-label">{title}</h3>
    <Bullets lines={lines} />
  </div>
)

const describeFit = (sharedTags: readonly string[]) =>
  sharedTags.length > 0
    ? `契合点：${sharedTags.slice(0, 3).join('、')}。与你的图腾主题形成共振。`
    : '契合点：用于稳定与聚焦意图，作为通用守护放大器。'

type AnalysisProps = Omit<TotemReportScreenProps, 'onBack' | 'onRetest'> & { animal: Totem; plant: Totem }

function Analysis({ profile, result, useAIInterpretation, onUpdateProfile, animal, plant }: AnalysisProps) {
  const analysis = useAiAnswer({
    id: `totem_analysis:${result.lastUpdated}`,
    ask: async () =>
      useAIInterpretation ? generateTotemAnalysis(withoutSamplePerson(profile), result) : describeTheme(animal, plant),
    read: () => result.aiText || undefined,
    keep: (aiText) =>
      onUpdateProfile((current) => {
        const { totemGuardian } = current
        // Not saved if a newer test has replaced the result, or if local text would replace an AI analysis.
        const isCurrent = totemGuardian?.lastUpdated === result.lastUpdated
        if (!isCurrent || (!useAIInterpretation && totemGuardian.aiText)) return current
        return { ...current, totemGuardian: { ...totemGuardian, aiText } }
      }),
  })
  const { answer, status } = analysis
  return (
    <div className="mt-section">
      <AiPanel
        title="AI 图腾属性解析"
        subtitle="基于测试结果生成深度成长建议"
        reading={analysis}
        local={useAIInterpretation ? '点击开始解析生成更细致的图腾建议。' : '当前未开启 AI 解读，将生成离线解析。'}
        waiting="正在解析你的图腾..."
        // An earlier answer stays, and is not replaced by the offline text.
        fallback={answer ? undefined : 'AI 解析暂时不可用，已切换为离线解析。'}
        draw={(text) => <p className="whitespace-pre-wrap">{text}</p>}
        asksElsewhere
      >
        {status !== 'waiting' && (
          <Button className="mt-4" onClick={analysis.ask}>
            {answer || analysis.standIn ? '重新解析' : '开始解析'}
          </Button>
        )}
      </AiPanel>
    </div>
  )
}

/** The analysis if AI is switched off. */
const describeTheme = (animal: Totem, plant: Totem) =>
  `你的组合是「${animal.name} × ${plant.name}」。
当前主题：把${animal.energyTags[0]}落到${plant.energyTags[0]}上。
提醒：${animal.shadow[0]}，以及${plant.shadow[0]}。
建议：今天先做一个 10 分钟的小行动来稳定节律。`
