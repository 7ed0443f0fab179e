/*
 * Renders an AI answer of the encyclopedia as a list, either of foods with tags or of pairings.
 * The type decides which of the answer's two lists is read; the other one is ignored. Tints carry
 * the judgement: advised tags and good pairings are jade, bad pairings cinnabar.
 */
import type { LucideIcon } from 'lucide-react'
import type { FoodEncyclopediaData, FoodEncyclopediaType } from '@/services/prompts/foodEncyclopedia'
import { Chip } from '@/ui/measures'
import { Row, Rows } from '@/ui/rows'
import { EmptyState } from '@/ui/states'
import { type Tint, tintStyle } from '@/ui/tint'
import { FOOD_ENCYCLOPEDIA_TABS } from './categories'

type FoodEntriesProps = { type: FoodEncyclopediaType; answer: FoodEncyclopediaData }

export function FoodEntries({ type, answer: { items, pairings } }: FoodEntriesProps) {
  // Each food shows the icon of its tab. The type must be one of the tabs, or the lookup fails.
  const { icon } = FOOD_ENCYCLOPEDIA_TABS.find(({ id }) => id === type)!
  // The index is the key because names come from the AI and may repeat.
  const rows =
    type === 'pairing'
      ? pairings.map((pairing, index) => <Pairing key={index} {...pairing} />)
      : items.map((food, index) => <Food key={index} icon={icon} {...food} />)
  return rows.length > 0 ? <Rows as="ul">{rows}</Rows> : <EmptyState emblem="食" heading="暂无相关数据" />
}

/** `true` for 宜高血压, but not for 孕妇不宜. */
const isAdvised = (tag: string) => tag.includes('宜') && !/不适?宜/.test(tag)

type FoodProps = { icon: LucideIcon; name: string; tags: readonly string[]; desc: string }

/**
 * Tags that aren't advice, or that advise against something, such as 孕妇不宜 or 不适宜, get no tint of
 * their own. An empty description leaves out its paragraph.
 */
const Food = ({ icon: Icon, name, tags, desc }: FoodProps) => (
  <Row as="li" className="flex-nowrap py-4">
    <Icon size={20} className="text-faint" />
    <div className="min-w-0 flex-1 wrap-anywhere">
      <div className="flex flex-wrap items-center gap-2">
        <h2 className="mr-1 text-heading">{name}</h2>
        {tags.map((tag, index) => (
          <Chip key={index} wraps tint={isAdvised(tag) ? 'jade' : undefined}>
            {tag}
          </Chip>
        ))}
      </div>
      {desc && <p className="mt-1 text-small text-soft">{desc}</p>}
    </div>
  </Row>
)

/**
 * `undefined` has to be tested first: as a falsy value it would otherwise pass for a good pairing.
 */
function getPairingTint(isHarmful: boolean | undefined): Tint {
  if (isHarmful === undefined) return 'faint'
  return isHarmful ? 'cinnabar' : 'jade'
}

type PairingProps = { foods: readonly string[]; benefit: string; isHarmful?: boolean }

/** A pairing is good or bad, or neither if the AI answer doesn't say. */
function Pairing({ foods, benefit, isHarmful }: PairingProps) {
  // The row hands the tint down to the bar at its left edge. Without a verdict the bar is faint
  // and the chip is left out.
  const tint = getPairingTint(isHarmful)
  return (
    <Row as="li" className="flex-nowrap py-4" style={tintStyle(tint)}>
      <i className="w-0.5 self-stretch rounded-full bg-(--tint)" />
      <div className="min-w-0 flex-1 wrap-anywhere">
        <h2 className="text-heading">{foods.join(' + ')}</h2>
        {benefit && <p className="text-small text-soft">{benefit}</p>}
      </div>
      {isHarmful !== undefined && <Chip tint={tint}>{isHarmful ? '忌' : '宜'}</Chip>}
    </Row>
  )
}
