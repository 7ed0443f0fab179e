import { SampleDataNotice } from '@/blocks/profile/SampleDataNotice'
import { BiorhythmMiniChart } from '@/features/daily/biorhythm/BiorhythmMiniChart'
import { TodayFortuneCard } from '@/features/daily/fortune/TodayFortuneCard'
import { TimeAwareCard } from '@/features/daily/time/TimeAwareCard'
import { DailyWisdomCard } from '@/features/daily/wisdom/DailyWisdomCard'
import { getHomeShortcuts } from '@/services/catalogue/homeFeatures'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import type { Settings } from '@/services/settings'
import type { OpenOverlay } from '@/services/windowEvents'
import { WhenNear } from '@/ui/AfterFirstPaint'
import { getFeatureIcon } from '@/ui/featureIcons'
import type { DayEvent } from '@/utils/calendar/dayEvents'
import { ExploreMoreGrid } from './ExploreMoreGrid'

type HomeTabProps = {
  profile: UserProfile
  onUpdateProfile: UpdateProfile
  settings: Settings
  navigateToFeature: (id: string) => void
  onOpenOverlay: OpenOverlay
  onOpenRegimen: (planId: string) => void
  onOpenEvent: (event: DayEvent) => void
}

export const HomeTab = ({
  profile,
  onUpdateProfile,
  settings,
  navigateToFeature,
  onOpenOverlay,
  onOpenRegimen,
  onOpenEvent,
}: HomeTabProps) => (
  <main className="px-gutter pb-section">
    <SampleDataNotice profile={profile} onUpdateProfile={onUpdateProfile} subject="运势" />
    <Heading text="今日运势" />
    <TodayFortuneCard profile={profile} onClick={() => onOpenOverlay('bazi')} />
    <Heading text="快捷入口" />
    <Shortcuts profile={profile} onOpen={navigateToFeature} />
    <div className="grid grid-cols-1 gap-section">
      <div className="grid grid-cols-1 gap-3">
        <Heading text="每日锦囊" />
        <DailyWisdomCard
          profile={profile}
          useAIInterpretation={settings.useAIInterpretation}
          selectedAIModelId={settings.selectedAIModelId}
          onOpenRegimen={onOpenRegimen}
          onOpenEvent={onOpenEvent}
        />
        {settings.homeTimeAwareEnabled && (
          <>
            <Heading text="时间感知" />
            <TimeAwareCard
              profile={profile}
              onOpenPage={() => onOpenOverlay('time_aware')}
              onOpenFocus={() => onOpenOverlay('focus_clock')}
            />
          </>
        )}
      </div>
      {settings.homeBiorhythmEnabled && (
        <BiorhythmMiniChart birthDate={profile.birthday} onClick={() => onOpenOverlay('biorhythm')} />
      )}
      <WhenNear room="40rem">
        <ExploreMoreGrid onItemClick={navigateToFeature} />
      </WhenNear>
    </div>
  </main>
)

/** For screen readers, which jump from heading to heading. */
const Heading = ({ text }: { text: string }) => <h2 className="sr-only">{text}</h2>

const Shortcuts = ({ profile, onOpen }: { profile: UserProfile; onOpen: (id: string) => void }) => (
  <nav
    aria-label="快捷入口"
    className="mb-section grid grid-cols-5 gap-x-2 gap-y-6 border-line border-y py-8 large-text:grid-cols-3"
  >
    {getHomeShortcuts(profile.homeQuickActions).map(({ id, label, icon }) => {
      const Icon = getFeatureIcon(icon)
      return (
        <button
          key={id}
          type="button"
          className="flex min-h-touch min-w-0 flex-col items-center gap-2 text-label text-soft"
          onClick={() => onOpen(id)}
        >
          <Icon size={22} className="text-paper" />
          <span className="text-balance text-center">{label}</span>
        </button>
      )
    })}
  </nav>
)
