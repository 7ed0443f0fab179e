import { ChevronRight } from 'lucide-react'
import { useState } from 'react'
import { AiPanel } from '@/blocks/ai/AiPanel'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import type { KnownPerson } from '@/services/profile/samplePerson'
import { generateMoonAdvice } from '@/services/prompts/tarot'
import { Button } from '@/ui/buttons'
import { useStored } from '@/ui/hooks/useStored'
import { Modal } from '@/ui/Modal'
import { Bar, Figure } from '@/ui/measures'
import { NamedText } from '@/ui/NamedText'
import { SectionHead } from '@/ui/PageFrame'
import { Row, Rows, RowText } from '@/ui/rows'
import { getMoonEnergy } from '@/utils/calendar/moon'
import { PlainLines } from '../PlainLines'
import { type DrawnCard, ORIENTATION_NAMES, TAROT_SPREADS, type TarotSpreadId } from './deck'
import {
  buildMoonAdviceCacheKey,
  buildOfflineMoonAdvice,
  cachedMoonAdvice,
  MOON_ADVICE_MODES,
  type MoonAdviceMode,
  type MoonOfDay,
  type MoonPhaseRecord,
  moonPhaseRecords,
  upsertMoonPhaseRecord,
} from './moonEnergy'

const RECENT_RECORDS = 7

type MoonEnergySectionProps = {
  moon: MoonOfDay
  person: KnownPerson
  spreadId: TarotSpreadId
  /** The drawn cards, once all of them are face up. */
  openCards: readonly DrawnCard[] | undefined
}

/** The energy level of the day, derived from the moon, and four kinds of advice. */
export function MoonEnergySection(props: MoonEnergySectionProps) {
  const { energyScore } = props.moon
  const [shown, setShown] = useState<{ mode: MoonAdviceMode; records: readonly MoonPhaseRecord[] }>()
  /** Opens the panel, which then requests the advice. */
  const loadMoonEnergyAdvice = (mode: MoonAdviceMode) => {
    // Opening the log of moon phases adds today to it, so that the advice considers today, too.
    const records = mode.id === 'moon' ? upsertMoonPhaseRecord(props.moon) : moonPhaseRecords.read()
    setShown({ mode, records })
  }
  return (
    <section className="mt-section">
      <SectionHead title="能量管理" />
      <Rows>
        {MOON_ADVICE_MODES.map((mode) => (
          <Row key={mode.id} as="button" type="button" onClick={() => loadMoonEnergyAdvice(mode)}>
            <RowText note={mode.hint}>{mode.name}</RowText>
            <ChevronRight size={18} className="text-faint" />
          </Row>
        ))}
      </Rows>
      <div className="mt-6">
        <EnergyLevel name="当前能量水平" percent={energyScore} unit="%" />
        <p className="mt-2 flex justify-between text-faint text-label" aria-hidden>
          <span>低</span>
          <span>中</span>
          <span>高</span>
        </p>
      </div>
      {shown && <MoonPanel {...props} {...shown} onClose={() => setShown(undefined)} />}
    </section>
  )
}

const EnergyLevel = ({ name, percent, unit }: { name: string; percent: number; unit?: string }) => (
  <>
    <p className="mb-3 flex items-baseline justify-between text-small text-soft">
      {name}
      <Figure size="figure" className="text-gold">
        {percent}
        {unit}
      </Figure>
    </p>
    <Bar percent={percent} tint="gold" label={name} />
  </>
)

type MoonPanelProps = MoonEnergySectionProps & {
  mode: MoonAdviceMode
  /** Those at the time when the panel was opened: recording the moon in it doesn't change the advice. */
  records: readonly MoonPhaseRecord[]
  onClose: () => void
}

function MoonPanel({ mode, moon, person, spreadId, openCards, records, onClose }: MoonPanelProps) {
  const key = buildMoonAdviceCacheKey(mode.id, moon, person, spreadId)
  const advice = useAiAnswer({
    id: key,
    ...cachedMoonAdvice({ key, dateYMD: moon.dateYMD }),
    ask: () =>
      generateMoonAdvice({
        person,
        moon,
        draw: describeDraw(spreadId, openCards),
        records: records.slice(0, RECENT_RECORDS),
        task: mode.task,
      }),
    auto: true,
    followsTap: true,
  })
  return (
    <Modal title={mode.name} onClose={onClose}>
      <MoonCard {...moon} />
      {mode.id === 'moon' && <RecentRecords />}
      <div className="mt-8">
        <AiPanel
          title="AI 分析"
          reading={advice}
          local={buildOfflineMoonAdvice(mode, moon, records.length)}
          waiting="AI 正在结合月相与月亮星座推演能量..."
          fallback="AI 分析暂时不可用，已切换为离线建议。"
          draw={(text) => <PlainLines text={text} />}
        />
      </div>
    </Modal>
  )
}

const MoonCard = ({ moonSign, moonPhase, energyScore, dateYMD }: MoonOfDay) => (
  <section>
    <h3 className="text-faint text-label">月亮能量</h3>
    <p className="mt-1 font-display text-title">
      {moonSign.sign} · {moonPhase.name}
    </p>
    <p className="nums mt-1 text-small text-soft">
      {moonSign.element} · {moonSign.energyLabel} · 月光 {moonPhase.illumination}% · 周期{' '}
      {Math.round(moonPhase.cyclePercent * 100)}%
    </p>
    <div className="mt-5">
      <EnergyLevel name="能量指数" percent={energyScore} />
    </div>
    <dl className="mt-5 grid grid-cols-2 gap-4 large-text:grid-cols-1">
      <NamedText name="适合活动">{moonSign.suitableActivity}</NamedText>
      <NamedText name="今日日期" className="nums">
        {dateYMD}
      </NamedText>
    </dl>
  </section>
)

/** Uses the moon at this moment, which may already be in another sign than that of the day, taken at noon. */
const recordMoonNow = () => upsertMoonPhaseRecord(getMoonEnergy(new Date()))

function RecentRecords() {
  const records = useStored(moonPhaseRecords).slice(0, RECENT_RECORDS)
  return (
    <section className="mt-8">
      <SectionHead title="最近记录">
        <Button kind="link" onClick={recordMoonNow}>
          记录一次
        </Button>
      </SectionHead>
      {records.length === 0 ? (
        <p className="text-small text-soft">暂无记录</p>
      ) : (
        <Rows as="ul">
          {records.map((record) => (
            <Row key={record.id} as="li">
              <RowText note={`${record.moonSign} · ${record.moonPhaseName} · ${record.illumination}%`}>
                <span className="nums">{record.dateYMD}</span>
              </RowText>
              <Figure size="heading">{record.energyScore}</Figure>
            </Row>
          ))}
        </Rows>
      )}
    </section>
  )
}

function describeDraw(spreadId: TarotSpreadId, cards: readonly DrawnCard[] | undefined) {
  if (!cards) return '本次抽卡尚未完全翻开，可仅基于月亮星座与月相能量给建议。'
  const names = cards.map(({ card, orientation }) => `${card.name}（${ORIENTATION_NAMES[orientation]}）`)
  return `本次抽卡（${TAROT_SPREADS[spreadId].name}）：${names.join('、')}。`
}
