import { Star } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { findBadge } from '@/services/badges/badges'
import { getNickname } from '@/services/profile/nickname'
import type { UserProfile } from '@/services/profile/userProfile'
import { drawnSize } from '@/ui/textSize'
import { firstCharacters } from '@/utils/characters'
import { BadgeMark } from '../badges/BadgeMark'

const CHARACTER_SCALE = 0.4

type AvatarProps = {
  profile: UserProfile
  size: number
  /** Shows a star if the user wears no badge. */
  star?: boolean
}

/** The user's photo, or the first character of their name, with the badge that they wear. */
export function Avatar({ profile, size, star }: AvatarProps) {
  return (
    <span className="relative flex-none" style={{ width: size, height: size }}>
      <AvatarPhoto src={profile.avatar} alt="">
        <span
          className="grid size-full place-items-center rounded-full border border-line-strong font-sans"
          style={{ fontSize: drawnSize(size * CHARACTER_SCALE) }}
          aria-hidden
        >
          {firstCharacters(getNickname(profile), 1)}
        </span>
      </AvatarPhoto>
      <WornBadge id={profile.equippedBadgeId} star={star} />
    </span>
  )
}

type AvatarPhotoProps = {
  src?: string
  alt: string
  /** Shown if there is no photo, or if it can't be loaded. */
  children: ReactNode
}

export function AvatarPhoto({ src, alt, children }: AvatarPhotoProps) {
  const [failedSrc, setFailedSrc] = useState<string>()
  if (!src || src === failedSrc) return children
  return <img src={src} alt={alt} className="size-full rounded-full object-cover" onError={() => setFailedSrc(src)} />
}

function WornBadge({ id, star }: { id?: string; star?: boolean }) {
  const badge = findBadge(id)
  if (badge) {
    return (
      <span
        role="img"
        aria-label={`勋章：${badge.name}`}
        className="absolute -right-1.5 -bottom-1 rounded-full bg-ground p-0.5"
      >
        <BadgeMark badge={badge} size={20} />
      </span>
    )
  }
  // Not enlarged with the text, as the avatar has a fixed size.
  return star && <Star size={14} className="absolute right-0 bottom-0 fill-gold text-gold large-text:[zoom:1]" />
}
