import { ChevronRight, type LucideIcon, Star } from 'lucide-react'
import { IconButton } from '@/ui/buttons'

type GameCardProps = {
  title: string
  description: string
  icon: LucideIcon
  gradient: string
  onClick: () => void
  isFavorite?: boolean
  /** Without it the card has no star. */
  onToggleFavorite?: () => void
}

export const GameCard = ({
  title,
  description,
  icon: Icon,
  gradient,
  onClick,
  isFavorite = false,
  onToggleFavorite,
}: GameCardProps) => (
  <div className="relative">
    <button
      type="button"
      className="w-full text-left transition-transform duration-press hover:scale-102 active:scale-98"
      onClick={onClick}
    >
      <span className={`tile tile-${gradient} items-start`}>
        <span>
          <Icon size={20} />
        </span>
      </span>
      <span className="mt-3 flex items-center gap-1 font-display font-semibold text-heading">
        {title}
        <ChevronRight size={16} className="text-faint" />
      </span>
      <span className="mt-1 block text-faint text-label leading-relaxed">{description}</span>
    </button>
    {onToggleFavorite && (
      <IconButton
        icon={Star}
        size={18}
        label={isFavorite ? '取消收藏' : '收藏游戏'}
        className={`absolute top-2 right-0 ${isFavorite ? 'text-gold *:fill-current' : 'text-faint'}`}
        onClick={onToggleFavorite}
      />
    )}
  </div>
)
