import { ChevronRight, type LucideIcon } from 'lucide-react'

/** The subjects whose colours a tile can have: a class `tile-…` in `parts.css` for each. */
export type TileGradient = 'fate' | 'body' | 'mind' | 'day' | 'heart'

export type FeatureCardProps = {
  title: string
  description: string
  icon: LucideIcon
  gradient: TileGradient
  onClick: () => void
}

/** Opens a feature; shows its name and a short description. For a grid of two columns (`facts-grid`). */
export const FeatureCard = ({ title, description, icon: Icon, gradient, onClick }: FeatureCardProps) => (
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
)
