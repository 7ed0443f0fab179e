import { ChevronDown, History, ScrollText } from 'lucide-react'

const TRANSITION = 'pointer-events-auto [grid-area:1/1] transition-[transform,opacity,visibility] duration-move'

type FishingLogProps = { messages: readonly string[]; isOpen: boolean; onToggle: () => void }

/** The latest messages, in a panel that collapses into a small button. */
export function FishingLog({ messages, isOpen, onToggle }: FishingLogProps) {
  return (
    <div className="grid items-end justify-items-end">
      <section
        className={`${TRANSITION} flex max-h-[40dvh] w-[256px] max-w-[80%] flex-col overflow-hidden rounded-panel bg-raised shadow-float ${isOpen ? '' : 'invisible translate-y-[50px] scale-90 opacity-0'}`}
      >
        <button
          type="button"
          aria-expanded={isOpen}
          className="flex min-h-touch flex-none items-center gap-2 px-3 text-small"
          onClick={onToggle}
        >
          <History size={16} className="text-soft" />
          最近动态
          <ChevronDown size={18} className="ml-auto text-soft" />
        </button>
        <div className="min-h-0 overflow-y-auto overscroll-contain border-line border-t px-3 py-2 text-label text-soft">
          {messages.length > 0 ? (
            <ul className="grid gap-2">
              {messages.map((message, index) => (
                // The same message can occur several times, so the key is its position, counted from the oldest.
                <li key={messages.length - index}>{message}</li>
              ))}
            </ul>
          ) : (
            <p className="italic">暂无记录</p>
          )}
        </div>
      </section>
      <button
        type="button"
        aria-label="最近动态"
        aria-expanded={isOpen}
        className={`${TRANSITION} relative grid size-[44px] place-content-center rounded-full bg-raised shadow-float ${isOpen ? 'invisible scale-80 opacity-0' : ''}`}
        onClick={onToggle}
      >
        <ScrollText size={18} />
        <i className="absolute top-[2px] right-[2px] size-[8px] rounded-full bg-azure" />
      </button>
    </div>
  )
}
