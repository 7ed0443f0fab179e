import type { UserProfile } from '@/services/profile/userProfile'
import { MERIDIAN_CLOCK, type MeridianHour } from '@/services/wellness/meridianClock'
import { AfterFirstPaint } from '@/ui/AfterFirstPaint'
import { Button } from '@/ui/buttons'
import { ELEMENT_ICONS } from '@/ui/elementIcons'
import { Chip } from '@/ui/measures'
import { NamedText } from '@/ui/NamedText'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { Row, Rows } from '@/ui/rows'
import { ELEMENT_COLORS } from '@/utils/calendar/elements'
import { useActiveHour } from './activeHour'
import { MeridianDial } from './MeridianDial'

type OrganRhythmScreenProps = { profile: UserProfile; onBack: () => void; onOpenOrganCare: () => void }

/** The organ of the current double-hour, and a list of all twelve. */
export function OrganRhythmScreen({ profile, onBack, onOpenOrganCare }: OrganRhythmScreenProps) {
  const active = useActiveHour(profile)
  return (
    <PageFrame
      title="经络与气血"
      subtitle="TCM Meridian & Rhythm"
      onBack={onBack}
      actions={
        <Button small title="打开器官养生" onClick={onOpenOrganCare}>
          器官养生
        </Button>
      }
    >
      <p className="mt-6 text-faint text-micro">Zi Wu Liu Zhu Clock</p>
      <h2 className="mt-1 mb-5 font-display font-semibold text-title">子午流注 · 养生时钟</h2>
      <MeridianDial active={active} />
      <ActiveOrgan hour={MERIDIAN_CLOCK[active]!} />
      <AfterFirstPaint>
        <Classics />
        <section className="mt-section">
          <SectionHead title="完整生命律动 · 环流无端" />
          <Rows as="ul">
            {MERIDIAN_CLOCK.map((hour, index) => (
              <HourRow key={hour.branch} hour={hour} isActive={index === active} />
            ))}
          </Rows>
        </section>
        <p className="mt-8 border-line border-t pt-6 text-body text-soft">
          《灵枢·营卫生会》说气血「营周不休，五十而复大会，阴阳相贯，如环无端」，人顺着昼夜起居，便是顺应自然。
        </p>
      </AfterFirstPaint>
    </PageFrame>
  )
}

function ActiveOrgan({ hour }: { hour: MeridianHour }) {
  const Icon = ELEMENT_ICONS[hour.element]
  return (
    <section className="mt-8">
      <p className="flex flex-wrap items-center justify-between gap-2 text-faint text-label">
        Currently Active
        <Chip>
          <Icon size={14} style={{ color: ELEMENT_COLORS[hour.element] }} />
          {hour.element}行当令
        </Chip>
      </p>
      <h3 className="mt-2 flex flex-wrap items-baseline gap-x-3">
        <span className="font-display font-semibold text-title">
          {hour.shichen} · {hour.organ}
        </span>
        <span className="text-small text-soft">{hour.meridian}</span>
      </h3>
      <dl className="facts-grid mt-4 border-line border-b">
        <NamedText name="生理功能">{hour.function}</NamedText>
        <NamedText name="运行规律" className="nums">
          {hour.timeRange}
        </NamedText>
      </dl>
      <h4 className="mt-5 text-faint text-label">天人合一 · 养生建议</h4>
      <p className="mt-1 text-body">
        {hour.suggestion}。{hour.healthTip}
      </p>
    </section>
  )
}

const Classics = () => (
  <div className="facts-grid mt-section border-line border-b">
    <section>
      <h3 className="font-display font-semibold text-heading">易理精要</h3>
      <p className="mt-2 text-small text-soft">古人以八卦为经络的地图：乾坤定上下，坎离主水火，气血循着卦位周流。</p>
    </section>
    <section>
      <h3 className="font-display font-semibold text-heading">河洛定数</h3>
      <p className="mt-2 text-small text-soft">
        河图讲生成之数，洛书布九宫之位，针灸家按这两幅图把气血的开合排进十二时辰。
      </p>
    </section>
  </div>
)

const HourRow = ({ hour, isActive }: { hour: MeridianHour; isActive: boolean }) => (
  <Row as="li" aria-current={isActive ? 'time' : undefined}>
    <span
      className={`grid size-[calc(2.5rem*var(--text-zoom))] flex-none place-items-center rounded-full border font-display text-heading ${isActive ? 'border-gold text-gold' : 'border-line text-faint'}`}
    >
      {hour.branch}
    </span>
    <span className={`min-w-0 flex-[1_1_calc(7em*var(--text-zoom))] ${isActive ? '' : 'text-soft'}`}>
      <span className="flex flex-wrap items-baseline justify-between gap-x-3">
        <span className="flex items-center gap-2">
          {hour.shichen} · {hour.meridian}
          {isActive && <i className="size-1.5 animate-breathe rounded-full bg-gold" />}
        </span>
        <span className="nums text-faint text-label">{hour.timeRange}</span>
      </span>
      <span className="mt-0.5 block text-faint text-label">{hour.description}</span>
    </span>
  </Row>
)
