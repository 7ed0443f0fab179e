/*
 * Shows the picture of a game, and switches to a drawn placeholder after a loading error.
 */
import { useState } from 'react'
import { SERVICE_URLS } from '@/services/serviceUrls'
import type { DBGame } from '@/services/steam/steamGames'

type GamePictureProps = { game: Pick<DBGame, 'id' | 'cover'>; shape?: keyof typeof SHAPES; className?: string }

const SHAPES = { wide: 'aspect-[184/69]', upright: 'aspect-[3/4]' }

const getCapsule = (id: number) => `${SERVICE_URLS.steamImages}/store_item_assets/steam/apps/${id}/capsule_184x69.jpg`

/** A game's cover image, or a placeholder if it can't be loaded. */
export function GamePicture({ game: { id, cover }, shape = 'wide', className = '' }: GamePictureProps) {
  // `||` also skips an empty cover. The capsule image is not tried if a cover exists but fails to
  // load.
  const address = cover || getCapsule(id)
  // Remembers the address and not just the failure, so that another game or a new cover in the
  // same component gets its own attempt.
  const [failedAddress, setFailedAddress] = useState<string>()
  const classes = `block ${SHAPES[shape]} w-full rounded-chip bg-surface object-cover ${className}`
  if (failedAddress === address) return <NoPicture className={classes} />
  return <img src={address} alt="" loading="lazy" className={classes} onError={() => setFailedAddress(address)} />
}

/**
 * Takes the same classes as the image, so the layout doesn't jump when it steps in.
 */
const NoPicture = ({ className }: { className: string }) => (
  <svg viewBox="0 0 184 69" className={className} aria-hidden>
    <rect width="184" height="69" className="fill-surface" />
    <text x="92" y="41" textAnchor="middle" className="fill-faint font-display text-[20px] tracking-widest">
      Steam
    </text>
  </svg>
)
