import { Menu, Search } from 'lucide-react'
import { Avatar } from '@/blocks/profile/Avatar'
import { type KnownPerson, withoutSamplePerson } from '@/services/profile/samplePerson'
import type { UserProfile } from '@/services/profile/userProfile'
import { getAppVersionName } from '@/services/update/version'
import { IconButton } from '@/ui/buttons'
import { useToday } from '@/ui/hooks/useToday'
import { Spoken } from '@/ui/Spoken'
import { getLunarMonthDay } from '@/utils/calendar/dayEvents'
import { WEEKDAYS } from '@/utils/days'

type AppHeaderProps = {
  profile: UserProfile
  onMenuOpen: () => void
  onSearchOpen: () => void
  searchOpen: boolean
}

export const AppHeader = ({ profile, onMenuOpen, onSearchOpen, searchOpen }: AppHeaderProps) => (
  <header className="flex-none px-gutter pt-[calc(12px+env(safe-area-inset-top))]">
    <div className="flex flex-wrap items-center gap-x-3 border-line border-b pb-2">
      <Avatar profile={profile} size={48} star />
      <div className="flex-[1_0_128px]">
        <p className="flex items-baseline gap-2 font-display font-semibold text-figure leading-tight">
          <Spoken text={`Solvane ${getAppVersionName()}`}>
            Solvane <span className="nums font-normal font-sans text-label text-faint">{getAppVersionName()}</span>
          </Spoken>
        </p>
        <p className="text-label text-soft">探索运势 · 疗愈心灵</p>
      </div>
      <div className="ml-auto flex flex-col items-end large-text:ml-0 large-text:flex-1 large-text:flex-row large-text:items-center large-text:justify-between">
        <KnownFacts {...withoutSamplePerson(profile)} />
        <div className="flex">
          <IconButton icon={Search} label="搜索" aria-pressed={searchOpen} onClick={onSearchOpen} />
          <IconButton icon={Menu} label="菜单" className="at-edge" onClick={onMenuOpen} />
        </div>
      </div>
    </div>
    <DateLine />
  </header>
)

const KnownFacts = ({ age, zodiac, mbti }: KnownPerson) => (
  <p className="flex gap-2 whitespace-nowrap text-label text-faint">
    <Spoken text={[age && `${age}岁`, zodiac, mbti].filter(Boolean).join(' ')}>
      {Boolean(age) && <span>{`${age}岁`}</span>}
      <span>{zodiac}</span>
      {mbti && <span>{mbti}</span>}
    </Spoken>
  </p>
)

function DateLine() {
  // Re-renders at midnight.
  useToday()
  const now = new Date()
  const lunar = getLunarMonthDay(now)
  const lunarText = lunar.month + lunar.day
  return (
    <p className="nums border-line border-b py-2 text-small text-soft">
      {`${now.getFullYear()}年${now.getMonth() + 1}月${now.getDate()}日 星期${WEEKDAYS[now.getDay()]} ${lunarText && `· ${lunarText}`}`}
    </p>
  )
}
