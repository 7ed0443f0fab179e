import { useState } from 'react'
import { compareWithTarget, saveTargetCalories } from '@/services/wellness/calorieTarget'
import type { DietDaySummary } from '@/services/wellness/dietLog'
import { Button } from '@/ui/buttons'
import { Facts } from '@/ui/Facts'
import { Form, TextField } from '@/ui/fields'
import { Bar, Chip, Figure } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import { alertIfNotSaved, INPUT_STAYS } from '@/ui/saving'
import { parseNumber } from '@/utils/numbers'

type DayOverviewProps = { summary: DietDaySummary; target: number }

/** The calories eaten on a day, and how many are left. */
export function DayOverview({ summary, target }: DayOverviewProps) {
  const { caloriesEstimate: eaten, highSugarOilSignals: signals } = summary
  const { percent, remaining, over } = compareWithTarget(eaten, target)
  return (
    <section className="mt-8">
      <SectionHead title="今日概览" subtitle="KCAL" />
      <div className="flex flex-wrap items-end justify-between gap-x-4 gap-y-3">
        <p>
          <span className="block text-label text-soft">饮食摄入</span>
          <Figure size="day" className="mt-3 block">
            {eaten}
          </Figure>
        </p>
        <div className="pb-1.5 text-right">
          {over > 0 && <Chip tint="cinnabar">OVER {over}</Chip>}
          <Figure size="figure" as="p" className="mt-1.5 text-soft">
            {remaining}
          </Figure>
          <p className="mt-1.5 text-label text-soft">还可以摄入</p>
        </div>
      </div>
      <Bar percent={percent} tint={over > 0 ? 'cinnabar' : 'jade'} label="已摄入" className="mt-5" />
      <p className="nums mt-2 flex flex-wrap justify-between gap-x-3 text-faint text-label">
        <span>{percent}%</span>
        <span>建议摄入 {target}</span>
      </p>
      <Facts
        className="mt-5 border-line border-y py-5"
        facts={[
          { name: '蛋白质', value: summary.proteinEstimate, unit: 'g' },
          { name: '脂肪', value: summary.fatEstimate, unit: 'g' },
          { name: '碳水', value: summary.carbsEstimate, unit: 'g' },
        ]}
      />
      {signals.length > 0 && <p className="mt-4 text-ochre text-small">{signals.join(' · ')}</p>}
      <TargetForm target={target} />
    </section>
  )
}

function TargetForm({ target }: { target: number }) {
  const [typed, setTyped] = useState<string>()
  const save = async () => {
    const calories = parseNumber(typed ?? '')
    if (calories !== undefined) {
      const isSaved = await alertIfNotSaved(saveTargetCalories(calories), INPUT_STAYS)
      if (!isSaved) return
    }
    // Shows the saved target again, also after an invalid number, but keeps what the user has typed meanwhile.
    setTyped((current) => (current === typed ? undefined : current))
  }
  return (
    <Form onSubmit={save} className="mt-2">
      <TextField
        label="目标值"
        placeholder="建议摄入"
        inputMode="numeric"
        autoComplete="off"
        value={typed ?? String(target)}
        onChange={setTyped}
        unit="kcal"
        end={
          <Button kind="link" type="submit">
            确认
          </Button>
        }
      />
    </Form>
  )
}
