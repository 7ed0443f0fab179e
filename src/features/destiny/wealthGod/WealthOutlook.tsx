import { AiPanel } from '@/blocks/ai/AiPanel'
import type { UserProfile } from '@/services/profile/userProfile'
import type { SevenGovernorsReading } from '@/services/prompts/sevenGovernors'
import type { WealthTips } from '@/services/prompts/wealth'
import { Facts } from '@/ui/Facts'
import { useToday } from '@/ui/hooks/useToday'
import { Chip } from '@/ui/measures'
import { NamedText } from '@/ui/NamedText'
import { SectionHead } from '@/ui/PageFrame'
import { Row, Rows, RowText } from '@/ui/rows'
import { noonOf, parseDateKey } from '@/utils/days'
import { DirectionDial } from '../DirectionDial'
import { describeWealthPalace, fillAnalysis, fillTip, getLifePalaceWealth, rateWealth } from './wealthOverview'
import { findWealthPalace, getQuarterSeason, useWealthReading } from './wealthQuestions'

type WealthOutlookProps = { profile: UserProfile; chart: SevenGovernorsReading; asked: boolean }

/** Score, direction and time follow from the chart at once; the texts are from the AI, or local. */
export function WealthOutlook({ profile, chart, asked }: WealthOutlookProps) {
  const now = noonOf(parseDateKey(useToday())!)
  const palace = findWealthPalace(profile)
  const palaceDescription = describeWealthPalace(palace)
  const reading = useWealthReading({ profile, chart, palace, palaceDescription, now, asked })
  const { answer, status, showsText } = reading
  // Like the local text of the panel, the default tips are hidden for the first seconds of an automatic request.
  const hidesTips = status === 'waiting' && !answer && !showsText
  const year = now.getFullYear()
  const { direction, wealthScore, bestTime } = getLifePalaceWealth(chart)
  // As in 申时 (15-17时).
  const [doubleHour, clockHours] = bestTime.split(' ')
  const { zhengyu, ziwei, liuNian } = fillAnalysis(answer?.analysis, { reading: chart, palaceDescription, year })
  const outlook = [
    { name: '政余命宫', text: zhengyu },
    { name: '紫微财帛', text: ziwei },
    { name: '流年财运', text: liuNian },
  ].filter(({ text }) => text !== '')
  const outlookText = outlook.map(({ name, text }) => `${name}：${text}`).join('\n')
  return (
    <>
      <Facts
        size="title"
        columns={3}
        facts={[
          { name: '财运指数', value: wealthScore, note: rateWealth(wealthScore), tint: 'gold', leads: true },
          { name: '财神方位', value: direction.dir, note: '最佳朝向' },
          { name: '迎神吉时', value: doubleHour, note: clockHours },
        ]}
      />
      <div className="mt-8">
        <AiPanel
          title="命理财运解析"
          subtitle="政余命宫 × 紫微财帛宫"
          reading={{ ...reading, answer: answer && outlookText }}
          local={outlookText}
          waiting="数据加载中..."
          draw={() => <Outlook rows={outlook} />}
        />
      </div>
      <WealthDirection direction={direction} />
      <section className="mt-section">
        <SectionHead title={`${year}年·${getQuarterSeason(now)}季开运`} />
        <Rows as="ul">
          {TIPS.map(({ name, icon, title }) => (
            <Row as="li" key={name}>
              <span className="emoji" aria-hidden>
                {icon}
              </span>
              <RowText>
                <span className="text-label text-soft">{title}</span>
                <span className="block">{hidesTips ? '加载中...' : fillTip(answer?.tips, name)}</span>
              </RowText>
            </Row>
          ))}
        </Rows>
      </section>
    </>
  )
}

const TIPS: readonly { name: keyof WealthTips; icon: string; title: string }[] = [
  { name: 'color', icon: '🎨', title: '开运色彩' },
  { name: 'item', icon: '💎', title: '招财物件' },
  { name: 'action', icon: '🤝', title: '当季行动' },
  { name: 'money', icon: '💵', title: '钱包风水' },
  { name: 'plant', icon: '🌿', title: '生财植物' },
]

const Outlook = ({ rows }: { rows: readonly { name: string; text: string }[] }) => (
  <dl className="grid gap-4">
    {rows.map(({ name, text }) => (
      <NamedText key={name} name={name}>
        {text}
      </NamedText>
    ))}
  </dl>
)

/** On the dial, 北方 is just 北. */
const DIAL_NAMES = ['北', '东北', '东', '东南', '南', '西南', '西', '西北']

type WealthDirectionProps = { direction: ReturnType<typeof getLifePalaceWealth>['direction'] }

const WealthDirection = ({ direction: { dir, compass, gua, desc } }: WealthDirectionProps) => (
  <section className="mt-section">
    <SectionHead title="专属财神方位" />
    <DirectionDial
      label={`财神位在${dir}`}
      bearing={compass}
      names={DIAL_NAMES}
      chosenName={dir.replace('方', '')}
      badge={{ name: '财神位', value: dir }}
    />
    <div className="mt-4 text-center">
      <p className="font-display font-semibold text-title">
        {dir} · {gua}
      </p>
      <p className="mt-3 text-left text-soft">
        根据您的政余命盘，{dir}为您的本命财位。{desc}，宜在家中或办公室的{dir}角摆放招财物件。
      </p>
      <p className="mt-4">
        <Chip tint="gold">✦ 今日宜向{dir}求财 ✦</Chip>
      </p>
    </div>
  </section>
)
