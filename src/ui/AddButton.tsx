import { Plus } from 'lucide-react'

/** The floating "+" button of a page, on a gradient that hides the rows behind it. */
export const AddButton = ({ label, onClick }: { label: string; onClick: () => void }) => (
  <div className="pointer-events-none fixed inset-x-0 bottom-0 z-20 mx-auto flex max-w-page justify-end bg-linear-to-t from-40% from-ground px-gutter pt-8 pb-[calc(20px+env(safe-area-inset-bottom))]">
    <button
      type="button"
      aria-label={label}
      onClick={onClick}
      className="pointer-events-auto grid size-14 place-items-center rounded-full bg-paper text-on-paper active:opacity-80"
    >
      <Plus size={24} />
    </button>
  </div>
)
