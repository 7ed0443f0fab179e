import { Minus, Plus } from 'lucide-react'
import { object, string } from 'valibot'
import { AiPanel } from '@/blocks/ai/AiPanel'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { readCached, writeCached } from '@/services/cachedValue'
import { generateHomeCookingMenu } from '@/services/prompts/homeCooking'
import { Button, IconButton } from '@/ui/buttons'
import { useDebounced } from '@/ui/hooks/useDebounced'
import { useToday } from '@/ui/hooks/useToday'
import { Figure } from '@/ui/measures'
import { getDateKey } from '@/utils/days'
import { MENU_DISHES } from './homeDishes'

/** Setting the number of people takes several taps. */
const DEBOUNCE_MS = 800

const CachedMenuSchema = object({ timestamp: string(), data: string() })

type DailyMenuProps = { diners: number; onChange: (diners: number) => void; bodyType: string | undefined }

/** The AI's menu of the day for a number of people. */
export function DailyMenu({ diners, onChange, bodyType }: DailyMenuProps) {
  const { menu, isSettled } = useMenu(diners, bodyType)
  const isBusy = menu.status === 'waiting'
  return (
    <>
      <section className="mt-8 flex flex-wrap items-center justify-between gap-x-4 gap-y-2">
        <h2 className="font-display font-semibold text-heading">用餐人数</h2>
        <div className="flex items-center gap-2">
          <IconButton icon={Minus} label="减少一人" disabled={diners === 1} onClick={() => onChange(diners - 1)} />
          <p className="min-w-16 text-center text-faint text-label" aria-live="polite">
            <Figure size="display" className="text-paper">
              {diners}
            </Figure>{' '}
            人
          </p>
          <IconButton icon={Plus} label="增加一人" className="at-edge" onClick={() => onChange(diners + 1)} />
        </div>
      </section>
      <Button kind="primary" className="mt-5 w-full" busy={isBusy} onClick={menu.ask}>
        {isBusy ? '正在精心搭配...' : '刷新今日灵感'}
      </Button>
      <div className="mt-8">
        <AiPanel
          title="今日菜单"
          // The local text is only a hint, so it is not shown while the AI is working.
          reading={{ ...menu, showsText: false }}
          // A new number of people usually sends a request automatically, and the hint would only flash up.
          local={isSettled ? '点击“刷新今日灵感”获取 AI 推荐' : ''}
          waiting="正在结合《如何选择现在吃什么》与您的体质推演..."
          fallback="暂时无法获取推荐，请稍后再试。"
          asksElsewhere
        />
      </div>
    </>
  )
}

/**
 * Cached for the day, separately for each number of people. The constitution only shapes new menus: after it has
 * changed, the cached one stays until the user asks for another.
 */
function useMenu(diners: number, bodyType: string | undefined) {
  const today = useToday()
  const isSettled = useDebounced(diners, DEBOUNCE_MS) === diners
  const key = `solvane_home_cooking_ai_cache_v1_${diners}`
  const menu = useAiAnswer<string>({
    id: `${key}|${today}`,
    auto: isSettled,
    ask: () => generateHomeCookingMenu({ diners, bodyType, dishes: MENU_DISHES }),
    // Not `cachedAnswer`, as stored menus consist of `timestamp` and `data`.
    read: () => {
      const cached = readCached(key, CachedMenuSchema)
      return cached && getDateKey(new Date(cached.timestamp)) === today ? cached.data : undefined
    },
    keep: (data) => {
      const now = new Date()
      // Discards a menu that arrives after midnight.
      if (getDateKey(now) === today) writeCached(key, { timestamp: now.toISOString(), data })
    },
  })
  return { menu, isSettled }
}
