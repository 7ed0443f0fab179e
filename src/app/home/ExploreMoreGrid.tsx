import { getFeatureIcon } from '@/ui/featureIcons'
import { EXPLORE_MORE_ITEMS } from './exploreMore'

type ExploreMoreGridProps = { onItemClick: (id: string) => void }

export const ExploreMoreGrid = ({ onItemClick }: ExploreMoreGridProps) => (
  <section>
    <i className="mx-auto block h-0.75 w-8 rounded-full bg-line-strong" />
    <h2 className="mt-4 text-center font-display text-heading">探索更多功能</h2>
    <div className="mt-6 grid grid-cols-5 gap-x-2 gap-y-5 large-text:grid-cols-3">
      {EXPLORE_MORE_ITEMS.map(({ id, name, icon, gradient }) => {
        const Icon = getFeatureIcon(icon)
        return (
          <button key={id} type="button" className={`tile tile-${gradient}`} onClick={() => onItemClick(id)}>
            <span>
              <Icon size={20} />
            </span>
            <em>{name}</em>
          </button>
        )
      })}
    </div>
  </section>
)
