import { BRANCH_ELEMENTS, ELEMENT_COLORS, STEM_ELEMENTS } from '@/utils/calendar/elements'

function getElementColour(character: string) {
  const element = STEM_ELEMENTS[character] ?? BRANCH_ELEMENTS[character]
  return element && ELEMENT_COLORS[element]
}

/** Stems and branches, each in the colour of its element. */
export const Ganzhi = ({ text }: { text: string }) =>
  [...text].map((character, index) => (
    <span key={index} style={{ color: getElementColour(character) }}>
      {character}
    </span>
  ))

/** Large stems and branches in the text colour, each above a dot in the colour of its element. */
export const LargeGanzhi = ({ text }: { text: string }) =>
  [...text].map((character, index) => (
    <span key={index} className="inline-flex flex-col items-center gap-2 font-display text-display">
      {character}
      <i className="size-1.5 rounded-full" style={{ background: getElementColour(character) }} />
    </span>
  ))
