import { useState } from 'react'
import { ADDRESSES } from '@/services/addresses'
import type { DBGame } from '@/services/steam/gameRecords'

type GamePictureProps = { game: Pick<DBGame, 'id' | 'cover'>; className?: string }

const getCapsule = (id: number) => `${ADDRESSES.steamImages}/store_item_assets/steam/apps/${id}/capsule_184x69.jpg`

/** A game's picture in the format of the store; a drawing stands in for one that can't be had. */
export function GamePicture({ game: { id, cover }, className = '' }: GamePictureProps) {
  const address = cover || getCapsule(id)
  const [missing, setMissing] = useState<string>()
  const shape = `block aspect-[184/69] w-full rounded-chip object-cover ${className}`
  if (missing === address) return <NoPicture className={shape} />
  return <img src={address} alt="" loading="lazy" className={shape} onError={() => setMissing(address)} />
}

const NoPicture = ({ className }: { className: string }) => (
  <svg viewBox="0 0 184 69" className={className} aria-hidden>
    <rect width="184" height="69" className="fill-surface" />
    <text x="92" y="41" textAnchor="middle" className="fill-faint font-display text-[20px] tracking-widest">
      Steam
    </text>
  </svg>
)
