import { Chip } from './measures'

export type Topic = {
  badge: string
  /** An emoji for the subject. */
  icon: string
  title: string
  subtitle: string
  chips: Readonly<Record<string, string | number>>
}

/** `background` is a CSS colour or gradient, dark enough for light text. */
type TopicCardProps = Topic & { background: string }

/** Introduces the selected tab of a page in a coloured card. */
export const TopicCard = ({ badge, icon, title, subtitle, chips, background }: TopicCardProps) => (
  <section className="mt-5 rounded-panel p-5" style={{ background }}>
    <div className="flex items-start justify-between gap-4">
      <div className="min-w-0">
        <p className="nums text-label">{badge}</p>
        <h2 className="mt-3 break-words font-display font-semibold text-title">{title}</h2>
        <p className="mt-1 text-small">{subtitle}</p>
      </div>
      <span aria-hidden className="text-display">
        {icon}
      </span>
    </div>
    <p className="mt-5 flex flex-wrap gap-2">
      {Object.entries(chips).map(([label, value]) => (
        <Chip key={label} tint="paper">
          {label}: {value}
        </Chip>
      ))}
    </p>
  </section>
)
