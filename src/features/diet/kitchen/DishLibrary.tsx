import { useState } from 'react'
import { ChoiceGroup } from '@/ui/fields'
import { Row, Rows, RowText } from '@/ui/rows'
import { SearchField } from '@/ui/SearchField'
import { EmptyState } from '@/ui/states'
import { CHOICE_ROW } from '../choiceRow'
import { DishRecipe } from './DishRecipe'
import { findDishes, type HomeDish, RECIPE_CATEGORY_LABELS, type RecipeCategory } from './homeDishes'

type LibraryFilter = { search: string; category: RecipeCategory | 'all' }

export const WHOLE_LIBRARY: LibraryFilter = { search: '', category: 'all' }

const CATEGORIES = [
  { value: 'all', label: '全部' } as const,
  ...Object.entries(RECIPE_CATEGORY_LABELS).map(([id, label]) => ({ value: id as RecipeCategory, label })),
]
const MAX_DIFFICULTY = 5

type DishLibraryProps = { filter: LibraryFilter; onFilter: (filter: LibraryFilter) => void }

/** A searchable list of home dishes, with recipes by the AI. */
export function DishLibrary({ filter, onFilter }: DishLibraryProps) {
  const [chosen, setChosen] = useState<HomeDish>()
  const dishes = findDishes(filter.search, filter.category)
  return (
    <div className="mt-3">
      <SearchField
        name="搜索家常菜"
        placeholder="搜索菜名、标签..."
        value={filter.search}
        onChange={(search) => onFilter({ ...filter, search })}
      />
      <ChoiceGroup
        label="分类"
        value={filter.category}
        options={CATEGORIES}
        onChange={(category) => onFilter({ ...filter, category })}
        className={`mt-5 ${CHOICE_ROW}`}
      />
      {dishes.length === 0 && <EmptyState emblem="食" heading="没有找到相关菜品" />}
      <Rows as="ul" className="mt-3">
        {dishes.map((dish) => (
          <li key={dish.name}>
            <Row as="button" onClick={() => setChosen(dish)}>
              <RowText
                note={dish.tags
                  .slice(0, 2)
                  .map((tag) => `#${tag}`)
                  .join(' ')}
              >
                {dish.name}
              </RowText>
              <span className="text-right text-label">
                <span className="block text-soft">{RECIPE_CATEGORY_LABELS[dish.category]}</span>
                <span className="text-faint" role="img" aria-label={`难度 ${dish.difficulty}`}>
                  {'★'.repeat(dish.difficulty)}
                  {'☆'.repeat(MAX_DIFFICULTY - dish.difficulty)}
                </span>
              </span>
            </Row>
          </li>
        ))}
      </Rows>
      {chosen && <DishRecipe dish={chosen} onClose={() => setChosen(undefined)} />}
    </div>
  )
}
