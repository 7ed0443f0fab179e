import { Star } from 'lucide-react'
import { IconButton } from '@/ui/buttons'
import { FeatureCard, type FeatureCardProps } from '@/ui/FeatureCard'

type GameCardProps = FeatureCardProps & {
  isFavorite?: boolean
  /** Without it the card has no star. */
  onToggleFavorite?: () => void
}

export const GameCard = ({
  title,
  description,
  icon,
  gradient,
  onClick,
  isFavorite = false,
  onToggleFavorite,
}: GameCardProps) => (
  <div className="relative">
    <FeatureCard title={title} description={description} icon={icon} gradient={gradient} onClick={onClick} />
    {onToggleFavorite && (
      <IconButton
        icon={Star}
        size={18}
        label={`${isFavorite ? '取消收藏' : '收藏游戏'} ${title}`}
        className={`absolute top-2 right-0 ${isFavorite ? 'text-gold *:fill-current' : 'text-faint'}`}
        onClick={onToggleFavorite}
      />
    )}
  </div>
)
