/*
 * Classifies the names of a chart's stars and lists them by type. Auspicious and inauspicious
 * stars get rows with a badge and the full description, while neutral ones follow as compact chips
 * with an excerpt. A group without stars is left out together with its heading.
 */
import { Chip } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import { Row, Rows, RowText } from '@/ui/rows'
import { classifyShensha, type ShenshaInfo } from './shensha'

/**
 * In the order of the page. Neutral stars aren't included because they are laid out differently.
 */
const GROUPS = [
  { type: 'auspicious', title: '吉神助力', badge: '吉', tint: 'jade' },
  { type: 'inauspicious', title: '凶煞提醒', badge: '凶', tint: 'cinnabar' },
] as const

/**
 * Applies to neutral stars only.
 */
const EXCERPT_LENGTH = 10

type Star = ShenshaInfo & { name: string }

/** The stars of a chart, grouped into auspicious, inauspicious and neutral ones. */
export function ShenshaSection({ names }: { names: readonly string[] }) {
  // Avoids a heading with nothing below it.
  if (names.length === 0) return null
  // Repeated names are dropped, keeping the first; otherwise a star would appear twice and its
  // name wouldn't be a unique key.
  const stars = [...new Set(names)].map((name): Star => ({ name, ...classifyShensha(name) }))
  const neutral = stars.filter(({ type }) => type === 'neutral')
  return (
    <section className="mt-section">
      <SectionHead title="吉凶神煞" />
      <p className="text-small text-soft">命盘中的吉星助力与凶煞提醒</p>
      {GROUPS.map(({ type, title, badge, tint }) => {
        // `filter` keeps the order in which the chart names the stars.
        const group = stars.filter((star) => star.type === type)
        return (
          group.length > 0 && (
            <div key={type} className="mt-6">
              <h3 className="text-label text-soft">{title}</h3>
              <Rows as="ul">
                {group.map(({ name, emoji, description }) => (
                  <Row as="li" key={name}>
                    <Emoji>{emoji}</Emoji>
                    <RowText note={description}>{name}</RowText>
                    <Chip tint={tint}>{badge}</Chip>
                  </Row>
                ))}
              </Rows>
            </div>
          )
        )
      })}
      {neutral.length > 0 && (
        <div className="mt-6">
          <h3 className="text-label text-soft">中性星曜</h3>
          <p className="mt-3 flex flex-wrap gap-2">
            {neutral.map(({ name, emoji, description }) => (
              <Chip key={name} wraps>
                <Emoji>{emoji}</Emoji>
                <span className="flex-none text-paper">{name}</span>
                {description.slice(0, EXCERPT_LENGTH)}…
              </Chip>
            ))}
          </p>
        </div>
      )}
    </section>
  )
}

/**
 * Hidden from screen readers, which would otherwise read out the emoji before the star's name.
 */
const Emoji = ({ children }: { children: string }) => (
  <span className="emoji" aria-hidden>
    {children}
  </span>
)
