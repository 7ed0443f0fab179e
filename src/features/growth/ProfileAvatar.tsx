import { drawnSize } from '@/ui/textSize'
import { firstCharacters } from '@/utils/characters'
import type { ChildProfile } from './records/familyRecords'

/** In pixels. Exported for icons that are aligned with avatars. */
export const AVATAR_SIZE = 44

type ProfileAvatarProps = { child: Pick<ChildProfile, 'nickname'>; size?: number; isChosen?: boolean; shape?: string }

/** Shows the first character of the nickname, as profiles have no photo. */
export const ProfileAvatar = ({ child, size = AVATAR_SIZE, isChosen, shape = 'rounded-full' }: ProfileAvatarProps) => (
  <span
    aria-hidden
    className={`grid flex-none place-items-center font-sans ${shape} ${
      isChosen ? 'border-(--accent) border-2' : 'border border-line-strong'
    }`}
    style={{ width: size, height: size, fontSize: drawnSize(size * 0.4) }}
  >
    {firstCharacters(child.nickname, 1) || '未'}
  </span>
)

export const getDisplayName = ({ nickname }: ChildProfile) => nickname || '未命名'
