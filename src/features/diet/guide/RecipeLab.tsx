import { useMemo, useState } from 'react'
import { useNewestAnswer } from '@/blocks/ai/useNewestAnswer'
import { type DrinkWishes, generateDrinkPlan } from '@/services/prompts/drinkGuide'
import { AfterFirstPaint } from '@/ui/AfterFirstPaint'
import { Button } from '@/ui/buttons'
import { Form, TextArea, TextField } from '@/ui/fields'
import { Chips } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import { Panel } from '@/ui/Panel'
import { Rows } from '@/ui/rows'
import { AnswerTags } from '../AnswerTags'
import { QuestionProgress } from '../foods/QuestionProgress'
import { getDailyDrinkKnowledge } from './drinkKnowledge'
import { buildFallbackDrinkRecipe, type CustomDrinkPlan, completePlan } from './drinkPlan'
import { DRINK_RECIPES, type DrinkRecipe } from './drinkRecipes'

const DEFAULT_WISHES: DrinkWishes = {
  goal: '想要一杯低糖、口感顺滑、下午也能喝的饮品',
  base: '牛奶',
  sweetness: '三分甜',
  temperature: '冰',
  caffeine: '低咖啡因',
}

const FIELDS = [
  { name: 'base', label: '基底', placeholder: '基底，如牛奶/燕麦奶' },
  { name: 'sweetness', label: '甜度', placeholder: '甜度，如三分甜' },
  { name: 'temperature', label: '温度', placeholder: '温度，如热/冰' },
  { name: 'caffeine', label: '咖啡因', placeholder: '咖啡因偏好' },
] as const

/** Creates an AI recipe from the user's wishes, and lists basic recipes. */
export function RecipeLab({ constitution, date }: { constitution: string; date: Date }) {
  const [wishes, setWishes] = useState(DEFAULT_WISHES)
  const { answer: plan, ask, ...question } = useDrinkPlan(wishes, constitution)
  const busy = question.status === 'waiting'
  const knowledge = getDailyDrinkKnowledge(date)
  return (
    <>
      <section className="mt-8">
        <SectionHead title="AI 快速制作助手" />
        <p className="text-small text-soft">输入你想要的口味和限制，AI 会生成一份可直接执行的家庭配方。</p>
        <Form onSubmit={ask} className="mt-2">
          <TextArea
            label="口味和限制"
            rows={3}
            placeholder="例如：想要低糖、奶香明显、晚上也能喝"
            value={wishes.goal}
            onChange={(goal) => setWishes({ ...wishes, goal })}
          />
          <div className="grid grid-cols-2 gap-x-5 gap-y-4 large-text:grid-cols-1">
            {FIELDS.map(({ name, ...field }) => (
              <TextField
                key={name}
                {...field}
                className="placeholder:text-small!"
                value={wishes[name]}
                onChange={(text) => setWishes({ ...wishes, [name]: text })}
              />
            ))}
          </div>
          <Button type="submit" kind="primary" busy={busy}>
            {busy ? 'AI 生成中...' : '生成我的定制饮品'}
          </Button>
        </Form>
        <QuestionProgress {...question} waiting="正在搭配你的饮品..." />
        {question.status === 'failed' && <p className="text-small text-soft">AI 生成失败，已切换到基础配方建议。</p>}
      </section>
      {plan && <Plan plan={plan} />}
      <AfterFirstPaint>
        <Panel as="section" className="mt-section">
          <p className="text-faint text-label">饮品知识卡片 · 每日一条</p>
          <h2 className="mt-2 font-display font-semibold text-heading">{knowledge.title}</h2>
          <p className="mt-1">{knowledge.content}</p>
          <p className="mt-2 text-jade text-small">{knowledge.tip}</p>
        </Panel>
        <section className="mt-section">
          <SectionHead title="常见饮品基础混合步骤" />
          <Rows as="ol">
            {DRINK_RECIPES.map((recipe, index) => (
              <Recipe key={recipe.id} recipe={recipe} position={index + 1} />
            ))}
          </Rows>
        </section>
      </AfterFirstPaint>
    </>
  )
}

/** The AI's recipe for the wishes at the time of the request; a local one if the request fails. */
function useDrinkPlan(wishes: DrinkWishes, constitution: string) {
  const [asked, setAsked] = useState(wishes)
  const local = useMemo(() => buildFallbackDrinkRecipe(asked), [asked])
  const question = useNewestAnswer<CustomDrinkPlan>({
    id: 'drink_recipe',
    ask: async () => {
      const plan = await generateDrinkPlan({ wishes, bodyType: constitution, classics: DRINK_RECIPES })
      return plan && completePlan(plan, wishes)
    },
    fallback: local,
  })
  const ask = () => {
    setAsked(wishes)
    question.ask()
  }
  return { ...question, ask }
}

const Plan = ({ plan }: { plan: CustomDrinkPlan }) => (
  <section className="ai mt-8">
    <div className="ai-head">
      <h3>{plan.name}</h3>
    </div>
    <p>{plan.reason}</p>
    <Method {...plan} />
    <h4 className="mt-4 text-faint text-label">小贴士</h4>
    <AnswerTags tags={plan.tips} />
  </section>
)

const Recipe = ({ recipe, position }: { recipe: DrinkRecipe; position: number }) => (
  <li className="py-5">
    <div className="flex flex-wrap items-baseline justify-between gap-x-3">
      <h3 className="font-display font-semibold text-heading">
        {position}. {recipe.name}
      </h3>
      <span className="text-faint text-label">冷/热</span>
    </div>
    <p className="text-faint text-small">{recipe.subtitle}</p>
    <p className="mt-2">{recipe.profile}</p>
    <Chips words={recipe.tags} className="mt-2" />
    <Method {...recipe} />
  </li>
)

const Method = ({ ingredients, steps }: Pick<DrinkRecipe, 'ingredients' | 'steps'>) => (
  <div className="mt-4 grid gap-4 text-small">
    <div>
      <h4 className="text-faint text-label">配料</h4>
      <ul className="mt-1">
        {ingredients.map((ingredient, index) => (
          <li key={index}>• {ingredient}</li>
        ))}
      </ul>
    </div>
    <div>
      <h4 className="text-faint text-label">步骤</h4>
      <ol className="mt-1 grid gap-1">
        {steps.map((step, index) => (
          <li key={index}>
            {index + 1}. {step}
          </li>
        ))}
      </ol>
    </div>
  </div>
)
