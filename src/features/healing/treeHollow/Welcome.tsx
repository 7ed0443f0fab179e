import { onNewElement } from '@/ui/onNewElement'
import { EmptyState } from '@/ui/states'
import type { TreeHollowStyle } from './styles'
import { chooseOpening, OPENINGS } from './unsentWords'

/** Scrolls up once, as the page may still be scrolled down from the previous chat. */
const showFromTop = onNewElement((top) => top.scrollIntoView())

/** Shown until a chat has messages. */
export const Welcome = ({ style: { name, description } }: { style: TreeHollowStyle }) => (
  <>
    <div ref={showFromTop} />
    <EmptyState fills emblem="听" heading={'"树洞在那儿静静听着..."'} text={description}>
      <p className="text-faint text-label">当前风格：{name}</p>
      <div className="mt-5 grid grid-cols-2 gap-2 large-text:grid-cols-1">
        {OPENINGS.map((opening) => (
          <button key={opening} type="button" className="choice" onClick={() => chooseOpening(opening)}>
            {opening}
          </button>
        ))}
      </div>
      <p className="mt-6 text-faint text-label">对话存在这台设备上。为了回复你，你发出的话会交给你选用的 AI 模型。</p>
    </EmptyState>
  </>
)
