/**
 * Puts the options of a `ChoiceGroup` in one line that scrolls sideways. Not a `ChoiceLine`, as with large text too few
 * would be visible at once: they are then in two columns.
 */
export const CHOICE_ROW =
  '-mx-gutter auto-cols-max grid-flow-col overflow-x-auto px-gutter [scrollbar-width:none] large-text:mx-0 large-text:grid-flow-row large-text:grid-cols-2 large-text:px-0'
