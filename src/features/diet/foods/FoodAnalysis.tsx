/*
 * Shows the nutrition analysis of one food per 100 g: calories, macronutrients, AI comments, and a
 * tabbed section with nutrients or therapeutic uses. `FoodAnalysis` spreads the analysis into its
 * sections, and each picks the fields it needs. Texts that the AI left empty are either skipped or
 * replaced by a placeholder. The open tab belongs to the parent, which gets changes through
 * `onDetail`.
 */
import type { FoodNutritionAnalysis } from '@/services/prompts/foodTools'
import { Tabs } from '@/ui/fields'
import { Chip, Figure } from '@/ui/measures'
import { NamedText } from '@/ui/NamedText'
import { SectionHead } from '@/ui/PageFrame'
import { Rows } from '@/ui/rows'
import type { Tint } from '@/ui/tint'
import { AnswerTags } from '../AnswerTags'
import { ShareRing, ShareRow } from '../diary/ShareRing'

/**
 * Used for both the ring and the rows beside it, which act as its legend, so the colours have to
 * agree.
 */
const MACRO_COLORS = { carbs: '#4ade80', fat: '#fbbf24', protein: '#3b82f6' }

const DETAILS = [
  { id: 'nutrients', label: '营养成分' },
  { id: 'therapeutic', label: '食谱食疗' },
] as const
/**
 * Derived from `DETAILS`, so a new tab widens the type. The choice of content below has only two
 * branches, though: any id other than `nutrients` shows `Therapy`.
 */
export type Detail = (typeof DETAILS)[number]['id']

type FoodAnalysisProps = { analysis: FoodNutritionAnalysis; detail: Detail; onDetail: (detail: Detail) => void }

/**
 * Without a category, `filter` drops the empty part, so that the line reads 100g with no leading
 * dot.
 */
export const FoodAnalysis = ({ analysis, detail, onDetail }: FoodAnalysisProps) => (
  <div className="wrap-anywhere">
    <section className="flex flex-wrap items-end justify-between gap-x-4 gap-y-3">
      <div className="min-w-0 flex-[1_1_calc(6em*var(--text-zoom))]">
        <h2 className="font-semibold text-title">{analysis.name}</h2>
        <p className="text-faint text-label">{[analysis.foodCategory, '100g'].filter(Boolean).join(' · ')}</p>
      </div>
      <p className="text-faint text-label">
        <Figure size="day" className="text-paper">
          {analysis.caloriesPer100g}
        </Figure>{' '}
        kcal
      </p>
    </section>
    {analysis.notes && <p className="mt-3 text-small text-soft">{analysis.notes}</p>}
    <Macronutrients {...analysis} />
    <Comments {...analysis} />
    <section className="mt-8">
      <Tabs label="详细内容" value={detail} tabs={DETAILS} onChange={onDetail} />
      {detail === 'nutrients' ? <Nutrients {...analysis} /> : <Therapy {...analysis.therapeuticInfo} />}
    </section>
  </div>
)

/**
 * `macros` feeds both the ring and the rows. The ring gets the short `name`, the rows the
 * `fullName`, which is also their key and so must be unique.
 */
function Macronutrients({ carbsPer100g, fatPer100g, proteinPer100g }: FoodNutritionAnalysis) {
  const macros = [
    { name: '碳水', fullName: '碳水化合物', amount: carbsPer100g, colour: MACRO_COLORS.carbs },
    { name: '脂肪', fullName: '脂肪', amount: fatPer100g, colour: MACRO_COLORS.fat },
    { name: '蛋白质', fullName: '蛋白质', amount: proteinPer100g, colour: MACRO_COLORS.protein },
  ]
  // The ring is given grams, not calories. The 2.25 in the text is the ratio of energy per gram, 9
  // kcal for fat to 4 kcal for carbohydrates or protein, so 10 g of fat supply as much as 22.5 g
  // of either.
  return (
    <section className="mt-section">
      <SectionHead title="营养元素组成" subtitle="(每100g)" />
      <div className="flex flex-wrap items-center gap-x-8 gap-y-5">
        <ShareRing label="三大营养素的克数" shares={macros} />
        <ul className="min-w-0 flex-[1_1_calc(9em*var(--text-zoom))]">
          {macros.map(({ fullName, amount, colour }) => (
            <ShareRow key={fullName} name={fullName} amount={`${amount} g`} colour={colour} />
          ))}
        </ul>
      </div>
      <p className="mt-4 text-faint text-small">
        以上是三大产能营养素占比。脂肪的供能效率较高，是碳水化合物和蛋白质的2.25倍。
      </p>
    </section>
  )
}

/**
 * Without tags and advice the result is a falsy value that React renders as nothing, so no empty
 * box appears. The comparison with 0 matters: a bare `tags.length` in a condition could put a 0 on
 * the page.
 */
const Comments = ({ tags, aiAdvice }: FoodNutritionAnalysis) =>
  (tags.length > 0 || aiAdvice) && (
    <section className="ai mt-section">
      <div className="ai-head">
        <h3>AI 深度点评</h3>
      </div>
      <AnswerTags tags={tags} />
      {aiAdvice && <p className="mt-3">{aiAdvice}</p>}
    </section>
  )

function Nutrients({ detailedNutrients, ...food }: FoodNutritionAnalysis) {
  const basics = [
    { name: '热量', value: food.caloriesPer100g, unit: 'kcal', tag: '' },
    { name: '蛋白质', value: food.proteinPer100g, unit: 'g', tag: '' },
    { name: '脂肪', value: food.fatPer100g, unit: 'g', tag: '' },
    { name: '碳水化合物', value: food.carbsPer100g, unit: 'g', tag: '' },
  ]
  // The detailed list replaces the basic values rather than extending them, so no nutrient is
  // listed twice. The basics carry an empty `tag`, which leaves out the chip.
  const rows = detailedNutrients.length > 0 ? detailedNutrients : basics
  return (
    <>
      <p className="mt-4 text-right text-faint text-label">每 100 克</p>
      <Rows as="ul">
        {rows.map(({ name, value, unit, tag }, index) => (
          <li key={index} className="flex flex-wrap items-center gap-x-3 gap-y-1 py-2.5 text-small">
            <span>{name}</span>
            {tag && (
              <Chip wraps tint={getTagTint(tag)}>
                {tag}
              </Chip>
            )}
            <span className="nums ml-auto">
              {value} <span className="text-faint">{unit}</span>
            </span>
          </li>
        ))}
      </Rows>
    </>
  )
}

/**
 * 高 is tested first, so a tag with both characters counts as high. Tags with neither, such as a
 * plain remark, get the neutral tint.
 */
function getTagTint(tag: string): Tint {
  if (tag.includes('高')) return 'jade'
  return tag.includes('低') ? 'azure' : 'soft'
}

/**
 * `||` also catches empty strings, so each heading keeps a text below it. `whitespace-pre-line`
 * preserves line breaks within the texts, which HTML would otherwise collapse.
 */
const Therapy = ({ benefits, methods, recipes }: FoodNutritionAnalysis['therapeuticInfo']) => (
  <dl className="mt-5 grid gap-5 whitespace-pre-line">
    {[
      { name: '使用功效', text: benefits || '暂无功效分析数据' },
      { name: '推荐方法', text: methods || '暂无使用方法建议' },
      { name: '食谱搭配', text: recipes || '暂无相关食谱推荐' },
    ].map(({ name, text }) => (
      <NamedText key={name} name={name}>
        {text}
      </NamedText>
    ))}
  </dl>
)
