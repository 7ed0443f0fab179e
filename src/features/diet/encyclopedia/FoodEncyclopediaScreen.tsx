/*
 * Shows AI lists of foods or pairings for a category that the user picks under one of three tabs.
 * The selection is the only thing the screen stores besides whether the user has tapped yet;
 * `useCategory` turns both into a reading with an answer, a status and a way to ask. Taps on tabs
 * and on categories go through `choose`, and `Result` renders the state of the reading.
 */
import { useState } from 'react'
import { AiFailure } from '@/blocks/ai/AiFailure'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import {
  type FoodEncyclopediaType,
  generateFoodEncyclopedia,
  readFoodEncyclopedia,
} from '@/services/prompts/foodEncyclopedia'
import { Button } from '@/ui/buttons'
import { ChoiceGroup, Tabs } from '@/ui/fields'
import { useToday } from '@/ui/hooks/useToday'
import { PageFrame } from '@/ui/PageFrame'
import { EmptyState, WaitingState } from '@/ui/states'
import { parseDateKey } from '@/utils/days'
import { CHOICE_ROW } from '../choiceRow'
import { FOOD_ENCYCLOPEDIA_TABS, listCategories, nameForMonth } from './categories'
import { FoodEntries } from './FoodEntries'

const TABS = FOOD_ENCYCLOPEDIA_TABS.map(({ id, name, icon: Icon }) => ({
  id,
  label: (
    <span className="flex flex-col items-center gap-1 py-2">
      <Icon size={20} />
      {name}
    </span>
  ),
}))

type Category = { type: FoodEncyclopediaType; category: string }

/**
 * Relies on every tab having at least one category.
 */
const getFirstCategory = (type: FoodEncyclopediaType): Category => ({ type, category: listCategories(type)[0]! })

/** AI lists of foods by kind and by effect, and of good and bad pairings. */
export function FoodEncyclopediaScreen({ onBack }: { onBack: () => void }) {
  const [chosen, setChosen] = useState(() => getFirstCategory('classification'))
  // Stays `false` for the preselected category until the first tap. With AI interpretation off,
  // opening the screen therefore requests nothing.
  const [hasChosen, setHasChosen] = useState(false)
  const { type, category } = chosen
  const reading = useCategory(chosen, hasChosen)

  const choose = (next: Category) => {
    // Another category is requested as soon as it is shown. A tap on the selected one retries a failed request.
    const isSelected = next.type === type && next.category === category
    // An existing answer is kept: tapping its category again sends no request. `reading` still
    // belongs to the selection before this tap, so `ask` may only be called when that selection
    // stays the same.
    if (isSelected && reading.answer === undefined) reading.ask()
    setChosen(next)
    setHasChosen(true)
  }
  // A tap on the current tab passes on `chosen`, which keeps the category and counts as a tap on
  // the selected one. The keys remount the choices for each tab and the result for each category,
  // so neither carries over state from the previous selection.
  return (
    <PageFrame title="食物百科" subtitle="Food Encyclopedia" onBack={onBack} fill>
      <Tabs
        label="食物百科"
        value={type}
        tabs={TABS}
        onChange={(tab) => choose(tab === type ? chosen : getFirstCategory(tab))}
      />
      <ChoiceGroup
        key={type}
        label="类别"
        value={category}
        options={listCategories(type).map((name) => ({ value: name, label: name }))}
        onChange={(name) => choose({ type, category: name })}
        className={`mt-4 ${CHOICE_ROW}`}
      />
      <div key={`${type}|${category}`} className="mt-3 modal-appear">
        <Result type={type} reading={reading} />
      </div>
    </PageFrame>
  )
}

/** Needs no `keep`: `generateFoodEncyclopedia` caches its answers. */
function useCategory({ type, category }: Category, hasChosen: boolean) {
  // The month comes from today's date, so the foods of the month get a new id, and thereby a new
  // request, in the next month.
  const { month } = parseDateKey(useToday())!
  const request = { type, category: nameForMonth(category, month) }
  // The type is part of the id because names such as 水果 occur under more than one tab.
  return useAiAnswer({
    id: `food_encyclopedia|${type}|${request.category}`,
    auto: true,
    asked: hasChosen,
    // Both calls get the same `request`, including the month in its name; otherwise a stored
    // answer wouldn't be found again.
    read: () => readFoodEncyclopedia(request),
    ask: () => generateFoodEncyclopedia(request),
  })
}

type ResultProps = { type: FoodEncyclopediaType; reading: ReturnType<typeof useCategory> }

/**
 * The order of the checks matters: waiting hides everything else, and an answer is shown whatever
 * the other states are. What remains after `idle` is treated as a failure and offers a retry.
 */
function Result({ type, reading: { answer, status, failure, ask } }: ResultProps) {
  if (status === 'waiting') return <WaitingState text="AI 正在调取百科信息..." />
  if (answer) return <FoodEntries type={type} answer={answer} />
  if (status === 'idle') return <EmptyState emblem="食" heading="选一个类别" text="AI 会列出其中的食物或搭配。" />
  return (
    <div className="mt-5">
      <AiFailure failure={failure} />
      <Button small className="mt-3" onClick={ask}>
        重试
      </Button>
    </div>
  )
}
