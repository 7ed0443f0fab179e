import { Camera, Image } from 'lucide-react'
import { AvatarPhoto } from '@/blocks/profile/Avatar'
import { pickFile } from '@/platform/files'
import { downscaleImageToJpeg } from '@/platform/images'
import { getNickname } from '@/services/profile/nickname'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import { IconButton } from '@/ui/buttons'
import { Chip } from '@/ui/measures'
import { toast } from '@/ui/notices'
import { Spoken } from '@/ui/Spoken'
import { getScoreTint } from '@/ui/tint'
import { firstCharacters } from '@/utils/characters'

const PICTURES = {
  avatar: { maxWidth: 200, maxHeight: 200, failure: 'Failed to process avatar' },
  backgroundImage: { maxWidth: 800, maxHeight: 400, failure: 'Failed to process background image' },
} as const

type ProfileBannerCardProps = { profile: UserProfile; onUpdateProfile: UpdateProfile }

export function ProfileBannerCard({ profile, onUpdateProfile }: ProfileBannerCardProps) {
  const { avatar, backgroundImage, realName, nameScore } = profile

  const choosePicture = async (field: keyof typeof PICTURES) => {
    const { maxWidth, maxHeight, failure } = PICTURES[field]
    const file = await pickFile('image/*')
    if (!file) return
    try {
      const picture = await downscaleImageToJpeg(file, maxWidth, maxHeight)
      onUpdateProfile((current) => ({ ...current, [field]: picture }))
    } catch (error) {
      console.error(failure, error)
      toast('这张图片无法读取，请换一张', { tone: 'warning' })
    }
  }

  return (
    <header className="relative -mx-gutter overflow-hidden px-gutter pt-8 pb-6 text-center">
      {backgroundImage && (
        <>
          <img
            src={backgroundImage}
            alt="Banner Background"
            className="absolute inset-0 size-full object-cover opacity-50"
          />
          <span className="absolute inset-0 bg-linear-to-t from-ground to-transparent" />
        </>
      )}
      <IconButton
        icon={Image}
        label="更换背景图"
        className="absolute top-2 right-2"
        onClick={() => choosePicture('backgroundImage')}
      />
      <button
        type="button"
        aria-label="更换头像"
        className="relative mx-auto block size-24 rounded-full border border-gold p-1.25"
        onClick={() => choosePicture('avatar')}
      >
        <AvatarPhoto src={avatar} alt="Avatar">
          <span className="grid size-full place-items-center rounded-full bg-raised text-figure">
            {/* Of the name that is shown below. */}
            {firstCharacters(realName || getNickname(profile), 1)}
          </span>
        </AvatarPhoto>
        <span className="absolute right-0 bottom-0 grid size-7 place-items-center rounded-full bg-raised text-soft">
          <Camera size={14} />
        </span>
      </button>
      <p className="relative mt-4 flex items-center justify-center gap-2 font-medium text-title wrap-anywhere">
        {realName || '未设置'}
        {nameScore && (
          <Chip tint={getScoreTint(nameScore.totalScore)}>
            <Spoken text={`姓名评分 ${nameScore.totalScore}`}>{nameScore.totalScore}</Spoken>
          </Chip>
        )}
      </p>
      <p className="relative text-small text-soft">@{getNickname(profile)}</p>
    </header>
  )
}
