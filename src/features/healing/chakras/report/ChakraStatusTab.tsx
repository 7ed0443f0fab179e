import { Clock } from 'lucide-react'
import type { ChakraStatus, UserProfile } from '@/services/profile/userProfile'
import { CHAKRAS, type Chakra, getChakraStateLabel } from '@/services/wellness/chakras'
import { Bullets } from '@/ui/Bullets'
import { Chip, Figure } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import { Row, Rows, RowText } from '@/ui/rows'
import { formatLocaleDate } from '@/utils/days'
import { ChakraDot } from '../ChakraDot'
import { clampScore } from '../chakraOverview'
import { SampleScoresNotice } from '../SampleScoresNotice'
import { ChakraFrequencyChart } from './ChakraFrequencyChart'
import type { EnergyLeak, FrequencyBand } from './dayEnergy'

type ChakraStatusTabProps = {
  profile: UserProfile
  chakraScores: Readonly<ChakraStatus>
  overall: number
  overallLabel: string
  /** The energy index of the day. */
  totalIndex: number
  frequencyBands: readonly FrequencyBand[]
  energyLeaks: readonly EnergyLeak[]
}

/** The score of each chakra, and today's frequency bands and energy leaks. */
export const ChakraStatusTab = ({
  profile,
  chakraScores,
  overall,
  overallLabel,
  totalIndex,
  frequencyBands,
  energyLeaks,
}: ChakraStatusTabProps) => (
  <>
    <SampleScoresNotice profile={profile} />
    <section className="mt-6 flex flex-wrap items-end justify-between gap-x-6 gap-y-4">
      <div>
        <p className="text-faint text-micro">Chakra Status</p>
        <h2 className="mt-2 whitespace-nowrap font-display font-semibold text-display">{overallLabel}</h2>
        <p className="nums mt-3 flex flex-wrap items-center gap-x-3 text-label text-soft">
          总体指数 {overall}/100
          <LastUpdate date={formatLocaleDate(profile.chakraLastUpdated)} />
        </p>
      </div>
      <p className="text-label text-soft">
        今日能量
        <Figure size="figure" className="mt-1 block text-paper">
          {totalIndex}
          <span className="ml-1 font-sans text-faint text-label">指数</span>
        </Figure>
      </p>
    </section>

    <section className="mt-section">
      <SectionHead title="脉轮状态详情" />
      <p className="text-faint text-label">指数范围 -100~100，越接近 0 越平衡</p>
      <Rows as="ul" className="mt-2">
        {CHAKRAS.map((chakra) => (
          <ChakraCard key={chakra.id} chakra={chakra} score={clampScore(chakraScores[chakra.id])} />
        ))}
      </Rows>
    </section>

    <section className="mt-section">
      <SectionHead title="能量频率分布" />
      <p className="mb-4 text-faint text-label">用冷→暖的柔和梯度表示低频→高频</p>
      <ChakraFrequencyChart bands={frequencyBands} />
    </section>

    <section className="mt-section">
      <SectionHead title="能量损耗因素" />
      <p className="text-faint text-label">识别今日能量“黑洞”，给出即时调整提示</p>
      <Rows as="ul" className="mt-2">
        {energyLeaks.map(({ title, detail, impactPct, tone }) => (
          <Row as="li" key={title}>
            <RowText note={detail}>{title}</RowText>
            {impactPct === undefined ? (
              <Chip>提示</Chip>
            ) : (
              <Chip tint={tone === 'warn' ? 'cinnabar' : 'azure'}>-{impactPct}%</Chip>
            )}
          </Row>
        ))}
      </Rows>
    </section>
  </>
)

const LastUpdate = ({ date }: { date: string }) =>
  date && (
    <span className="flex items-center gap-1 text-faint">
      <Clock size={12} /> {date}
    </span>
  )

const ChakraCard = ({ chakra, score }: { chakra: Chakra; score: number }) => (
  <li className="py-5">
    <div className="flex flex-wrap items-center gap-x-3 gap-y-1">
      <ChakraDot chakra={chakra} />
      <h3 className="font-display font-semibold text-heading">{chakra.name}</h3>
      <Chip>{getChakraStateLabel(score)}</Chip>
      <span className="ml-auto flex items-baseline gap-1.5 text-faint text-label">
        指数
        <Figure size="title" style={{ color: chakra.color }}>
          {Math.round(score)}
        </Figure>
      </span>
    </div>
    <p className="mt-2 text-label text-soft">
      水晶：{chakra.crystal} · 符号：{chakra.symbol.text} {chakra.symbol.name}
    </p>
    <Bullets lines={chakra.tuning} className="mt-2 text-small text-soft" />
  </li>
)
