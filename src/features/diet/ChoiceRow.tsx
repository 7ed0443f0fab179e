type ChoiceRowProps<Id extends string> = {
  label: string
  /** Nothing is marked as chosen while it is undefined. */
  value: Id | undefined
  choices: readonly { id: Id; label: string }[]
  onChoose: (id: Id) => void
}

/** One kind out of many, in a row that moves sideways. */
export const ChoiceRow = <Id extends string>({ label, value, choices, onChoose }: ChoiceRowProps<Id>) => (
  <div
    role="group"
    aria-label={label}
    className="-mx-gutter flex gap-2 overflow-x-auto px-gutter [scrollbar-width:none] large-text:flex-wrap"
  >
    {choices.map((choice) => (
      <button
        key={choice.id}
        type="button"
        className="choice min-w-touch flex-none px-3"
        aria-pressed={choice.id === value}
        onClick={() => onChoose(choice.id)}
      >
        {choice.label}
      </button>
    ))}
  </div>
)
