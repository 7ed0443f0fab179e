import { ChevronRight } from 'lucide-react'
import { lazy, Suspense, useState } from 'react'
import { getHomeShortcuts } from '@/services/catalogue/homeFeatures'
import { DEFAULT_USER_PROFILE, type UpdateProfile, type UserProfile } from '@/services/profile/userProfile'
import { getFeatureIcon } from '@/ui/featureIcons'
import { ExploreMoreGrid } from './ExploreMoreGrid'

const ProfileEditorModal = lazy(async () => ({
  default: (await import('@/blocks/profile/ProfileEditorModal')).ProfileEditorModal,
}))

type HomeTabProps = {
  profile: UserProfile
  onUpdateProfile: UpdateProfile
  navigateToFeature: (id: string) => void
}

export const HomeTab = ({ profile, onUpdateProfile, navigateToFeature }: HomeTabProps) => (
  <main className="px-gutter pb-section">
    <SampleDataNotice profile={profile} onUpdateProfile={onUpdateProfile} />
    <Shortcuts profile={profile} onOpen={navigateToFeature} />
    <ExploreMoreGrid onItemClick={navigateToFeature} />
  </main>
)

const Shortcuts = ({ profile, onOpen }: { profile: UserProfile; onOpen: (id: string) => void }) => (
  <nav aria-label="快捷入口" className="mb-section grid grid-cols-5 gap-x-2 gap-y-6 border-line border-b py-8">
    {getHomeShortcuts(profile.homeQuickActions).map(({ id, label, icon }) => {
      const Icon = getFeatureIcon(icon)
      return (
        <button
          key={id}
          type="button"
          className="flex min-h-touch min-w-0 flex-col items-center gap-2 text-label text-soft"
          onClick={() => onOpen(id)}
        >
          <Icon size={22} strokeWidth={1.5} className="text-paper" aria-hidden />
          <span className="max-w-full truncate">{label}</span>
        </button>
      )
    })}
  </nav>
)

/** Until the person has entered their birth, everything is computed for the sample person, and the page says so. */
function SampleDataNotice({ profile, onUpdateProfile }: Pick<HomeTabProps, 'profile' | 'onUpdateProfile'>) {
  const [editing, setEditing] = useState(false)
  const { birthday, birthTime } = DEFAULT_USER_PROFILE
  const isSample = profile.birthday === birthday && profile.birthTime === birthTime
  return (
    <>
      {isSample && (
        <button
          type="button"
          className="flex min-h-touch w-full items-center gap-1 border-line border-b text-left text-small text-soft"
          onClick={() => setEditing(true)}
        >
          <span className="flex-1">当前是示例资料，填写你的生日后再看运势</span>
          <ChevronRight size={16} strokeWidth={1.5} className="text-faint" aria-hidden />
        </button>
      )}
      {editing && (
        <Suspense>
          <ProfileEditorModal isOpen onClose={() => setEditing(false)} profile={profile} onUpdate={onUpdateProfile} />
        </Suspense>
      )}
    </>
  )
}
