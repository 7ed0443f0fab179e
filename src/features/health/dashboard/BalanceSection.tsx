import { Facts } from '@/ui/Facts'
import { Bar } from '@/ui/measures'
import { Row, Rows, RowText } from '@/ui/rows'
import type { Tint } from '@/ui/tint'
import { TapSection, type TapSectionProps } from './TapSection'

type Hint = { title: string; text: string }

type BalanceSectionProps = Omit<TapSectionProps, 'children'> & {
  amount: { name: string; value: number }
  remaining: { name: string; value: number }
  percent: number
  /** Kilocalories above the target. Left out for exercise, where more is not a problem. */
  over?: number
  tint: Tint
  tips: readonly Hint[]
  suggestions: readonly Hint[]
}

/** Compares the kilocalories eaten or burned today with their target, and gives tips. */
export const BalanceSection = ({
  amount,
  remaining,
  percent,
  over = 0,
  tint,
  tips,
  suggestions,
  ...section
}: BalanceSectionProps) => (
  <TapSection {...section}>
    <Facts
      facts={[
        { ...amount, unit: 'kcal', leads: true },
        { ...remaining, unit: 'kcal' },
      ]}
    />
    <p className="mt-4 flex items-center gap-3">
      <Bar percent={percent} tint={over > 0 ? 'cinnabar' : tint} label={amount.name} className="flex-1" />
      <span className="nums text-label text-soft">{percent}%</span>
    </p>
    {over > 0 && <p className="nums mt-2 text-cinnabar text-small">已超出 {over} kcal</p>}
    <dl className="mt-6 grid gap-3">
      {tips.map(({ title, text }) => (
        <div key={title} className="flex flex-wrap gap-x-4 text-small">
          <dt className="text-faint">{title}</dt>
          <dd className="flex-[1_0_min(100%,14rem)] text-soft">{text}</dd>
        </div>
      ))}
    </dl>
    <h3 className="mt-6 text-small text-soft">今日融合建议</h3>
    <Rows as="ul">
      {suggestions.map(({ title, text }) => (
        <Row as="li" key={title}>
          <RowText note={text}>{title}</RowText>
        </Row>
      ))}
    </Rows>
  </TapSection>
)
