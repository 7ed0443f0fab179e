import { useState } from 'react'
import type { ChakraId } from '@/services/profile/userProfile'
import { CHAKRA_DETAILS } from '@/services/wellness/chakraDetails'
import { CHAKRAS } from '@/services/wellness/chakras'
import { NamedText } from '@/ui/NamedText'
import { SectionHead } from '@/ui/PageFrame'
import { darkened } from '@/utils/hues'
import { getChakraGradient } from '../ChakraDot'
import { CHAKRAS_FROM_ABOVE } from '../chakraOverview'

const LEVELS = [
  { id: 'mind', title: '心智层面 (Mind)' },
  { id: 'body', title: '身体层面 (Body)' },
  { id: 'soul', title: '内心层面 (Soul)' },
] as const

/** Lets the user select a chakra; shows its meaning and how to balance it. */
export function ChakraBalanceGuideTab() {
  const [chosen, setChosen] = useState<ChakraId>('crown')
  const chakra = CHAKRAS.find(({ id }) => id === chosen)!
  const { sanskritName, location, affirmation, keywords, balanceGuide } = CHAKRA_DETAILS[chosen]
  return (
    <>
      <div
        role="radiogroup"
        aria-label="脉轮"
        className="-mx-gutter flex gap-1 overflow-x-auto px-gutter pt-6 pb-2 *:flex-[1_0_auto]"
      >
        {CHAKRAS_FROM_ABOVE.map((each) => (
          <button
            key={each.id}
            type="button"
            role="radio"
            aria-checked={each.id === chosen}
            className="group grid min-w-touch justify-items-center gap-2 text-faint text-label aria-checked:text-paper"
            onClick={() => setChosen(each.id)}
          >
            <span
              aria-hidden
              className="grid size-10 scale-85 place-items-center rounded-full border border-transparent text-paper transition-transform duration-press group-aria-checked:scale-100 group-aria-checked:border-(--accent)"
              style={{ background: getChakraGradient(each) }}
            >
              {each.symbol.text}
            </span>
            {each.shortName}
          </button>
        ))}
      </div>
      <section className="mt-4 rounded-panel p-5" style={{ background: darkened(getChakraGradient(chakra)) }}>
        <p className="flex flex-wrap items-center justify-between gap-2 text-small">
          {sanskritName}
          <span>{location}</span>
        </p>
        <h2 className="mt-3 font-display font-semibold text-display">{chakra.name}</h2>
        <p className="mt-3 font-display text-heading">“{affirmation}”</p>
        <ul className="mt-4 flex flex-wrap gap-2">
          {keywords.map((keyword) => (
            <li key={keyword} className="rounded-chip border border-paper/40 px-2 py-0.5 text-label">
              {keyword}
            </li>
          ))}
        </ul>
      </section>
      <section className="mt-section">
        <SectionHead title="全维平衡指南" />
        <dl className="grid gap-5">
          {LEVELS.map(({ id, title }) => (
            <NamedText key={id} name={title}>
              {balanceGuide[id]}
            </NamedText>
          ))}
        </dl>
      </section>
    </>
  )
}
