import { AiPanel } from '@/blocks/ai/AiPanel'
import type { AiAnswer } from '@/blocks/ai/useAiAnswer'
import type { MercuryRetrogradeReport } from '@/services/prompts/astrology'
import { ChoiceGroup } from '@/ui/fields'
import { Chips } from '@/ui/measures'
import { NamedText } from '@/ui/NamedText'
import { SectionHead } from '@/ui/PageFrame'
import type { CalendarDay } from '@/utils/days'
import type { ForecastSpan } from './skyReadings'

const SPANS = [
  { value: 'week', label: '周预测' },
  { value: 'month', label: '月预测' },
] as const

type ForecastTabProps = {
  span: ForecastSpan
  onChangeSpan: (span: ForecastSpan) => void
  today: CalendarDay
  reading: AiAnswer<string>
  mercury: MercuryRetrogradeReport | undefined
}

export const ForecastTab = ({ span, onChangeSpan, today, reading, mercury }: ForecastTabProps) => (
  <>
    <div className="pt-5">
      <ChoiceGroup label="时段" value={span} options={SPANS} onChange={onChangeSpan} />
    </div>
    <section className="mt-8">
      <SectionHead title="星象大势预测" subtitle={`${span === 'week' ? 'Weekly' : 'Monthly'} Celestial Forecast`} />
      <p className="flex flex-wrap justify-between gap-x-4 text-small text-soft">
        <span>
          {today.year}年{today.month}月{span === 'week' && ' · 本周'}
        </span>
        <span>AI 深度天相解析</span>
      </p>
      {mercury?.isActive && <MercuryNotice {...mercury} />}
    </section>

    <div className="mt-section">
      <AiPanel
        title="天象运行指引"
        subtitle="Celestial Mechanics"
        reading={reading}
        local="暂无星象预测。"
        waiting="正在演算星轨运行趋势..."
      >
        {reading.answer && (
          <div className="mt-5 border-line border-t pt-4 text-small">
            <h4 className="text-label text-soft">通用建议</h4>
            <p className="mt-1">建议保持灵活性并关注内在直觉。重要的决策宜在星象能量平稳期进行。</p>
          </div>
        )}
      </AiPanel>
    </div>

    <dl className="mt-section grid grid-cols-2 gap-4 border-line border-y py-5 large-text:grid-cols-1">
      <SignGroups name="能量较旺" groups={['风象星座', '变动宫']} />
      <SignGroups name="需多留心" groups={['固定星座', '水象星座']} />
    </dl>
  </>
)

const MercuryNotice = ({ signTransition, period, aspects = [], affectedZodiacs = [] }: MercuryRetrogradeReport) => (
  <div className="mt-5">
    <h3 className="font-display text-heading text-ochre">当前正处于水星逆行期或其前后的阴影期</h3>
    <p className="mt-2">
      {signTransition && period && `水星在 ${signTransition} 逆行，本次水逆周期为 ${period}。 `}
      {aspects.length > 0 && `由于受到 ${aspects.join('、')} 等相位影响，`}
      建议在此期间放慢脚步，反复核对信息。
    </p>
    <Chips words={affectedZodiacs.map((name) => `${name} 受影响`)} wraps className="mt-2" />
  </div>
)

const SignGroups = ({ name, groups }: { name: string; groups: readonly string[] }) => (
  <NamedText name={name}>
    <Chips words={groups} className="pt-1" />
  </NamedText>
)
