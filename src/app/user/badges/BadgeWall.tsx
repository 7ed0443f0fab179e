import { Check, Lock } from 'lucide-react'
import { BadgeMark } from '@/blocks/badges/BadgeMark'
import {
  AGENT_BADGES,
  ALL_BADGES,
  type Badge,
  CULTURE_BADGES,
  FESTIVAL_BADGES,
  hasBadge,
} from '@/services/badges/badges'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import { Figure } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import { Spoken } from '@/ui/Spoken'

const SECTIONS: { title: string; badges: Badge[]; highlight: string }[] = [
  { title: '智能体系列', badges: AGENT_BADGES, highlight: 'border-azure text-azure' },
  { title: '传统节日系列', badges: FESTIVAL_BADGES, highlight: 'border-gold text-gold' },
  { title: '古韵天机系列', badges: CULTURE_BADGES, highlight: 'border-gold text-gold' },
]

type BadgeWallProps = { profile: UserProfile; onUpdateProfile: UpdateProfile }

/** All badges; those that the user doesn't own are grey. A tap on an owned badge puts it on or takes it off. */
export function BadgeWall({ profile: { ownedBadges, equippedBadgeId }, onUpdateProfile }: BadgeWallProps) {
  const ownedCount = ownedBadges?.length ?? 0
  const toggleBadge = (id: string) =>
    onUpdateProfile((current) => ({
      ...current,
      equippedBadgeId: current.equippedBadgeId === id ? undefined : id,
    }))

  return (
    <>
      <div className="flex items-end justify-between gap-4 py-8">
        <div>
          <h2 className="font-display font-semibold text-title">我的勋章</h2>
          <p className="mt-1 text-small text-soft">记录你的每一次成长与探索</p>
        </div>
        <p className="text-right text-faint text-label">
          <Spoken text={`勋章成就值 ${ownedCount} / ${ALL_BADGES.length}`}>
            <span className="block whitespace-nowrap text-small">
              <Figure size="display" className="text-paper">
                {ownedCount}
              </Figure>{' '}
              / {ALL_BADGES.length}
            </span>
            勋章成就值
          </Spoken>
        </p>
      </div>
      {SECTIONS.map(({ title, badges, highlight }) => (
        <section key={title} className="mb-section">
          <SectionHead title={title}>
            <span className="nums text-label text-soft">
              {badges.filter(({ id }) => hasBadge(ownedBadges, id)).length} / {badges.length}
            </span>
          </SectionHead>
          <div className="grid grid-cols-3 gap-2 large-text:grid-cols-2 min-[440px]:grid-cols-4">
            {badges.map((badge) => (
              <BadgeTile
                key={badge.id}
                badge={badge}
                isOwned={hasBadge(ownedBadges, badge.id)}
                isWorn={badge.id === equippedBadgeId}
                highlight={highlight}
                onClick={() => toggleBadge(badge.id)}
              />
            ))}
          </div>
        </section>
      ))}
    </>
  )
}

type BadgeTileProps = { badge: Badge; isOwned: boolean; isWorn: boolean; highlight: string; onClick: () => void }

const BadgeTile = ({ badge, isOwned, isWorn, highlight, onClick }: BadgeTileProps) => (
  <button
    type="button"
    disabled={!isOwned}
    aria-pressed={isOwned ? isWorn : undefined}
    onClick={onClick}
    className={`group relative flex flex-col items-center gap-1 rounded-tile border px-2 pt-5 pb-3 text-center ${
      isWorn ? highlight : 'border-transparent'
    }`}
  >
    <span className={isOwned ? '' : 'opacity-40 grayscale'}>
      <BadgeMark badge={badge} size={72} />
    </span>
    <span className={`mt-2 text-small ${isOwned ? 'text-paper' : 'text-faint'}`}>{badge.name}</span>
    <span className="text-balance break-normal text-faint text-micro">{badge.description}</span>
    <span className="absolute top-2 right-2 text-faint text-micro">
      {!isOwned && <Lock size={14} />}
      {isWorn && <Check size={16} className={highlight} />}
      {isOwned && !isWorn && (
        // Screen readers get `aria-pressed` instead.
        <span className="opacity-0 group-hover:opacity-100" aria-hidden>
          Equip
        </span>
      )}
    </span>
  </button>
)
