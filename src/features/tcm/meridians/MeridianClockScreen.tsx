import { Clock } from 'lucide-react'
import type { UserProfile } from '@/services/profile/userProfile'
import { MERIDIAN_CLOCK } from '@/services/wellness/meridianClock'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { Panel } from '@/ui/Panel'
import { useActiveHour } from './activeHour'
import { MeridianDial } from './MeridianDial'

type MeridianClockScreenProps = { profile: UserProfile; onBack: () => void }

/** The meridian of the current double-hour, in solar time at the user's home, with advice. */
export function MeridianClockScreen({ profile, onBack }: MeridianClockScreenProps) {
  const active = useActiveHour(profile)
  const hour = MERIDIAN_CLOCK[active]!
  return (
    <PageFrame
      title="子午流注"
      subtitle="经络气血运行图"
      onBack={onBack}
      actions={<Clock size={20} className="mr-3 text-faint" aria-hidden />}
    >
      <div className="mt-5">
        <MeridianDial active={active} />
      </div>
      <section className="mt-8">
        <SectionHead title="当令养生提醒" />
        <div className="flex items-end justify-between gap-4">
          <p className="flex flex-wrap items-baseline gap-x-3">
            <span className="font-display font-semibold text-title">{hour.shichen}</span>
            <span className="nums text-small text-soft">{hour.timeRange}</span>
          </p>
          <span className="font-display text-display text-line-strong" aria-hidden>
            {hour.branch}
          </span>
        </div>
        <dl className="mt-4 border-line border-t *:flex *:flex-wrap *:gap-x-4 *:border-line *:border-b *:py-3">
          <div>
            <dt className="w-[calc(5.5em*var(--text-zoom))] text-small text-soft">经络与功能</dt>
            <dd className="flex flex-wrap gap-x-4">
              <span>{hour.organ}</span>
              <span>{hour.function}</span>
            </dd>
          </div>
          <div>
            <dt className="w-[calc(5.5em*var(--text-zoom))] text-jade text-small">宜</dt>
            <dd className="min-w-0 flex-[1_1_calc(9em*var(--text-zoom))]">{hour.suggestion}</dd>
          </div>
        </dl>
        <Panel className="mt-5">
          <h3 className="text-label text-soft">养生要点</h3>
          <p className="mt-1 text-body">{hour.healthTip}</p>
        </Panel>
        <p className="verse mt-6 text-center text-soft">「{hour.description}」</p>
      </section>
    </PageFrame>
  )
}
