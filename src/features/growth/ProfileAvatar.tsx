import { drawnSize } from '@/ui/textSize'
import { firstCharacters } from '@/utils/characters'
import type { ChildProfile } from './records/familyRecords'

/** In pixels. Exported for icons that are aligned with avatars. */
export const AVATAR_SIZE = 44

const FONT_SIZE_RATIO = 0.4

type ProfileAvatarProps = { child: Pick<ChildProfile, 'nickname'>; size?: number; isChosen?: boolean; shape?: string }

/** Shows the first character of the nickname, as profiles have no photo. */
export const ProfileAvatar = ({ child, size = AVATAR_SIZE, isChosen, shape = 'rounded-full' }: ProfileAvatarProps) => (
  <span
    aria-hidden
    className={`grid flex-none place-items-center font-sans ${shape} ${
      isChosen ? 'border-(--accent) border-2' : 'border border-line-strong'
    }`}
    style={{ width: size, height: size, fontSize: drawnSize(size * FONT_SIZE_RATIO) }}
  >
    {firstCharacters(getDisplayName(child), 1)}
  </span>
)

export const getDisplayName = ({ nickname }: Pick<ChildProfile, 'nickname'>) => nickname || '未命名'
