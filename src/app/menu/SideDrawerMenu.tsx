import { Calendar, X } from 'lucide-react'
import { useState } from 'react'
import { Avatar } from '@/blocks/profile/Avatar'
import { ProfileEditorModal } from '@/blocks/profile/ProfileEditorModal'
import { getSampleNotice } from '@/blocks/profile/SampleDataNotice'
import { getNickname } from '@/services/profile/nickname'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import { getAppVersionName } from '@/services/update/version'
import { AfterFirstPaint } from '@/ui/AfterFirstPaint'
import { IconButton } from '@/ui/buttons'
import { useSwipe } from '@/ui/hooks/useSwipe'
import { ModalLayer } from '@/ui/Modal'
import { Chip } from '@/ui/measures'
import { Row, Rows, RowText } from '@/ui/rows'
import { getScoreTint } from '@/ui/tint'
import { MAIN_ENTRIES, MENU_GROUPS } from './menuEntries'

type SideDrawerMenuProps = {
  isOpen: boolean
  onClose: () => void
  onNavigate: (id: string) => void
  profile: UserProfile
  onUpdateProfile: UpdateProfile
}

export const SideDrawerMenu = ({ isOpen, ...menu }: SideDrawerMenuProps) => isOpen && <OpenMenu {...menu} />

function OpenMenu({ onClose, onNavigate, profile, onUpdateProfile }: Omit<SideDrawerMenuProps, 'isOpen'>) {
  const [editing, setEditing] = useState(false)
  const swipe = useSwipe({ onSwipeLeft: onClose })
  const open = (id: string) => {
    onNavigate(id)
    onClose()
  }
  return (
    <>
      <ModalLayer
        label="菜单"
        onDismiss={onClose}
        opensAfterPaint
        onTouchStart={swipe.onTouchStart}
        onTouchMove={swipe.onTouchMove}
        onTouchEnd={swipe.onTouchEnd}
      >
        <div className="drawer">
          <ProfileCard profile={profile} onOpen={() => setEditing(true)} />
          <Rows className="border-line border-y">
            {MAIN_ENTRIES.map(({ id, name, note, icon: Icon }) => (
              <Row as="button" key={id} onClick={() => open(id)}>
                <Icon size={20} className="text-soft" />
                <RowText note={note}>{name}</RowText>
              </Row>
            ))}
          </Rows>
          <AfterFirstPaint>
            {MENU_GROUPS.map(({ title, entries }) => (
              <section key={title} className="mt-6">
                <h2 className="text-label text-faint">{title}</h2>
                {entries.map(({ id, name, icon }) => (
                  <button
                    key={id}
                    type="button"
                    className="flex min-h-touch w-full items-center gap-3 text-left"
                    onClick={() => open(id)}
                  >
                    <span className="emoji" aria-hidden>
                      {icon}
                    </span>
                    {name}
                  </button>
                ))}
              </section>
            ))}
            <p className="nums mt-8 text-label text-faint">Version {getAppVersionName()}</p>
          </AfterFirstPaint>
        </div>
        <IconButton icon={X} label="关闭菜单" className="drawer-close" onClick={onClose} />
      </ModalLayer>
      <ProfileEditorModal
        isOpen={editing}
        onClose={() => setEditing(false)}
        profile={profile}
        onUpdate={onUpdateProfile}
      />
    </>
  )
}

const ProfileCard = ({ profile, onOpen }: { profile: UserProfile; onOpen: () => void }) => (
  // Named, as a screen reader would otherwise read the whole profile each time the menu opens.
  <button type="button" aria-label="修改配置" className="block w-full pb-5 text-left" onClick={onOpen}>
    <span className="flex items-center gap-3">
      <Avatar profile={profile} size={52} />
      <span className="min-w-0">
        <span className="block truncate font-medium text-heading">{getNickname(profile)}</span>
        <span className="flex flex-wrap items-center gap-x-2 text-small text-soft">
          <span className="truncate">@{profile.realName || '未设置'}</span>
          {profile.nameScore && (
            <Chip tint={getScoreTint(profile.nameScore.totalScore)}>{profile.nameScore.totalScore}分</Chip>
          )}
        </span>
      </span>
    </span>
    <span className="mt-4 flex flex-wrap gap-1.5">
      {[profile.zodiac, profile.chineseZodiac, profile.age > 0 ? `${profile.age}岁` : '', profile.mbti]
        .filter(Boolean)
        .map((fact) => (
          <Chip key={fact}>{fact}</Chip>
        ))}
    </span>
    <span className="nums mt-3 flex items-start gap-2 text-label text-faint">
      <Calendar size={14} className="mt-px" />
      <span className="flex-1">
        <span className="whitespace-nowrap">{profile.birthday}</span>
        {profile.lunarDate && (
          <>
            {' · '}
            <span className="inline-block">{profile.lunarDate}</span>
          </>
        )}
      </span>
      {profile.shichen}
    </span>
    <span className="mt-3 block text-small text-soft empty:hidden">{getSampleNotice(profile, '自己的信息')}</span>
  </button>
)
