import { Heart, TriangleAlert } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { ChoiceGroup } from '@/ui/fields'
import { Modal } from '@/ui/Modal'
import { Chip } from '@/ui/measures'
import { NamedText } from '@/ui/NamedText'
import type { Tint } from '@/ui/tint'
import { type ConstitutionDrinkAdvice, type DrinkVerdict, judgeDrink } from './constitutionDrinks'
import { DrinkIcon } from './DrinkIcon'
import { type DrinkKind, getTeaGuideByCategory, TEA_GUIDE_CATALOG, type TeaGuideDrink } from './teaGuide'
import { getMaxCaffeineMg, getMinCaffeineMg, mayExceedCaffeine } from './teaRecommendation'

const FILTERS = [
  { value: 'all', icon: '☕️', name: '全部' },
  { value: 'tea', icon: '🍵', name: '茶饮' },
  { value: 'coffee', icon: '☕️', name: '咖啡' },
] as const
const FILTER_OPTIONS = FILTERS.map(({ value, icon, name }) => ({
  value,
  label: (
    <>
      <span className="emoji">{icon}</span> {name}
    </>
  ),
}))

/** Drinks with the first verdict are listed first. */
const VERDICTS: readonly DrinkVerdict[] = ['recommended', 'neutral', 'avoid']

/** The cards appear one after another. */
const CARD_DELAY_MS = 50

type DrinkCatalogueProps = {
  advice: ConstitutionDrinkAdvice | undefined
  constitution: string
  /** The user's daily limit. */
  caffeineLimitMg: number
}

/** All teas and coffees. Those that suit the user's constitution come first. */
export function DrinkCatalogue({ advice, constitution, caffeineLimitMg }: DrinkCatalogueProps) {
  const [filter, setFilter] = useState<DrinkKind | 'all'>('all')
  const [opened, setOpened] = useState<TeaGuideDrink>()
  const rank = ({ name }: TeaGuideDrink) => VERDICTS.indexOf(judgeDrink(name, advice))
  const drinks = filter === 'all' ? TEA_GUIDE_CATALOG : getTeaGuideByCategory(filter)
  return (
    <>
      <ChoiceGroup
        label="种类"
        value={filter}
        options={FILTER_OPTIONS}
        onChange={setFilter}
        className="grid-cols-3 large-text:grid-cols-1"
      />
      <div className="facts-grid mt-4 border-line border-b">
        {drinks
          .toSorted((a, b) => rank(a) - rank(b))
          .map((drink, index) => (
            <DrinkCatalogCard
              key={drink.id}
              drink={drink}
              verdict={judgeDrink(drink.name, advice)}
              delayMs={index * CARD_DELAY_MS}
              onOpen={() => setOpened(drink)}
            />
          ))}
      </div>
      {opened && (
        <DrinkDetail
          drink={opened}
          caffeineLimitMg={caffeineLimitMg}
          fit={advice && describeFit(judgeDrink(opened.name, advice), constitution)}
          onClose={() => setOpened(undefined)}
        />
      )}
    </>
  )
}

/** Highest amounts in a cup that count as low and as medium. */
const LOW_CAFFEINE_MG = 50
const MEDIUM_CAFFEINE_MG = 100
const LOW_KCAL = 10
const MEDIUM_KCAL = 150

function getLevelTint(amount: number, low: number, medium: number): Tint {
  if (amount <= low) return 'jade'
  return amount <= medium ? 'ochre' : 'cinnabar'
}

/**
 * For the lowest amount in a cup; an unknown one, as for milk tea, counts as 0. The warning in `DrinkDetail` assumes
 * the highest amount.
 */
const getCaffeineLevel = (drink: TeaGuideDrink) =>
  getLevelTint(getMinCaffeineMg(drink) ?? 0, LOW_CAFFEINE_MG, MEDIUM_CAFFEINE_MG)
const getCalorieLevel = ({ calories }: TeaGuideDrink) =>
  getLevelTint(Number(/\d+/.exec(calories)?.[0] ?? 0), LOW_KCAL, MEDIUM_KCAL)

type DrinkCatalogCardProps = { drink: TeaGuideDrink; verdict: DrinkVerdict; delayMs: number; onOpen: () => void }

const DrinkCatalogCard = ({ drink, verdict, delayMs, onOpen }: DrinkCatalogCardProps) => (
  <button
    type="button"
    className="transition duration-move ease-out-soft starting:translate-y-2 starting:opacity-0"
    style={{ transitionDelay: `${delayMs}ms` }}
    onClick={onOpen}
  >
    <span className="flex w-full items-center gap-2">
      <span className="emoji text-figure" aria-hidden>
        {drink.icon}
      </span>
      <span className={`text-label ${drink.category === 'tea' ? 'text-jade' : 'text-ochre'}`}>
        {drink.categoryLabel}
      </span>
    </span>
    <span className="mt-2 flex flex-wrap items-center gap-x-2">
      <span className="font-display font-semibold text-heading">{drink.name}</span>
      <VerdictMark verdict={verdict} />
    </span>
    <span className="mt-1 mb-3 text-label text-soft">{drink.description}</span>
    <span className="mt-auto flex flex-wrap gap-1.5">
      <Chip tint={getCaffeineLevel(drink)}>{drink.caffeine}</Chip>
      <Chip tint={getCalorieLevel(drink)}>{drink.calories}</Chip>
    </span>
  </button>
)

function VerdictMark({ verdict }: { verdict: DrinkVerdict }) {
  if (verdict === 'neutral') return null
  const [Icon, word, colour] =
    verdict === 'recommended'
      ? ([Heart, '推荐', 'text-jade'] as const)
      : ([TriangleAlert, '慎饮', 'text-cinnabar'] as const)
  return (
    <span className={`flex items-center gap-1 text-label ${colour}`}>
      <Icon size={14} />
      {word}
    </span>
  )
}

type Fit = { heading?: string; text: string; tint?: Tint }

function describeFit(verdict: DrinkVerdict, constitution: string): Fit {
  const body = `${constitution.replace(/质$/, '')}体质`
  if (verdict === 'recommended') {
    return { heading: '推荐饮用', text: `这款饮品适合您的${body}，可以放心享用。`, tint: 'jade' }
  }
  if (verdict === 'neutral') return { text: '这款饮品对您的体质无特殊禁忌，可适量饮用。' }
  return {
    heading: '适量慎饮',
    text: `这款饮品可能不太适合您的${body}，建议少量饮用或选择其他推荐饮品。`,
    tint: 'cinnabar',
  }
}

function warnOfCaffeine(drink: TeaGuideDrink, limitMg: number) {
  const most = getMaxCaffeineMg(drink)
  const start = most === undefined ? '一杯的咖啡因就可能' : `一杯就可能有 ${most} mg 咖啡因，`
  return `${start}超过你一天 ${limitMg} mg 的上限，最好换一种。`
}

type DrinkDetailProps = { drink: TeaGuideDrink; caffeineLimitMg: number; fit: Fit | undefined; onClose: () => void }

const DrinkDetail = ({ drink, caffeineLimitMg, fit, onClose }: DrinkDetailProps) => (
  <Modal title={drink.name} onClose={onClose}>
    {mayExceedCaffeine(drink, caffeineLimitMg) && (
      <p className="mb-5 text-cinnabar text-small">{warnOfCaffeine(drink, caffeineLimitMg)}</p>
    )}
    <div className="flex items-center gap-4">
      <DrinkIcon drink={drink} strength="20" />
      <p className="text-small text-soft">
        <span className="block text-faint text-label">{drink.categoryLabel}</span>
        {drink.description}
      </p>
    </div>
    <dl className="nums mt-5 grid grid-cols-3 gap-3 border-line border-y py-4 text-small large-text:grid-cols-1">
      <NamedText name="份量">{drink.servingSize}</NamedText>
      <NamedText name="热量">{drink.calories}</NamedText>
      <NamedText name="咖啡因">{drink.caffeine}</NamedText>
    </dl>
    <Paragraph title="健康益处">{drink.healthBenefits}</Paragraph>
    <Paragraph title="最佳饮用时间">{drink.bestTime}</Paragraph>
    <Paragraph title="注意事项">{drink.cautions}</Paragraph>
    {fit && (
      <Paragraph title="体质适配">
        {fit.heading && <Chip tint={fit.tint}>{fit.heading}</Chip>} {fit.text}
      </Paragraph>
    )}
  </Modal>
)

const Paragraph = ({ title, children }: { title: string; children: ReactNode }) => (
  <section className="mt-5">
    <h3 className="text-faint text-label">{title}</h3>
    <p className="mt-1">{children}</p>
  </section>
)
