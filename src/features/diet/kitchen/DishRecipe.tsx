import { AiPanel } from '@/blocks/ai/AiPanel'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { generateDishRecipe } from '@/services/prompts/homeCooking'
import { Facts } from '@/ui/Facts'
import { Modal } from '@/ui/Modal'
import { Chip } from '@/ui/measures'
import { type HomeDish, RECIPE_CATEGORY_LABELS } from './homeDishes'

/** The AI's recipe for a dish. Not cached: requested each time the dialog opens. */
export function DishRecipe({ dish, onClose }: { dish: HomeDish; onClose: () => void }) {
  const { name, difficulty, taste, tags } = dish
  const category = RECIPE_CATEGORY_LABELS[dish.category]
  const recipe = useAiAnswer<string>({
    id: `home_recipe|${name}`,
    asked: true,
    ask: () => generateDishRecipe({ name, category, taste, difficulty }),
  })
  return (
    <Modal title={name} onClose={onClose}>
      <p className="text-small text-soft">
        {category} · 难度 {difficulty}
      </p>
      <p className="mt-3 flex flex-wrap gap-2">
        <Chip line>口味：{taste}</Chip>
        {tags.map((tag) => (
          <Chip key={tag}>#{tag}</Chip>
        ))}
      </p>
      <div className="mt-6">
        <AiPanel
          title="详细做法推演"
          // The local text says that there is no recipe, so it is not shown while the AI is working.
          reading={{ ...recipe, showsText: false }}
          local="未能获取到详细做法"
          waiting="正在翻阅《大厨秘籍》并推演最佳做法..."
          fallback="获取做法失败，请稍后重试。"
        />
      </div>
      <Facts
        className="mt-8 border-line border-y py-5"
        size="title"
        facts={[
          { name: '预估用时', value: `${difficulty * 10 + 10}-${difficulty * 15 + 15}`, unit: '分钟' },
          { name: '推荐指数', value: '⭐'.repeat(6 - difficulty) },
        ]}
      />
    </Modal>
  )
}
