import { Flower2 } from 'lucide-react'
import type { ReactNode } from 'react'
import { Chips } from '@/ui/measures'
import { type Flower, getCardBackground, getPetalBackground } from './flowerCatalogue'

type ShownFlower = Pick<Flower, 'name' | 'englishName' | 'flowerLanguage' | 'healingMessage' | 'color'>

type FlowerCardProps = { flower: ShownFlower; headingId?: string; top: ReactNode; tags?: readonly string[] }

/** A flower with its texts, on a background in its colours. */
export const FlowerCard = ({ flower, headingId, top, tags = [] }: FlowerCardProps) => (
  <article
    className="flex aspect-3/4 w-full flex-col rounded-panel p-6"
    style={{ background: getCardBackground(flower.color) }}
  >
    <div className="flex min-h-11 items-center justify-between">{top}</div>
    <div className="my-auto py-6">
      <h2 id={headingId} className="font-display font-semibold text-display leading-tight">
        {flower.name}
      </h2>
      <p className="mt-1">{flower.englishName}</p>
      <Chips words={tags} tint="paper" wraps className="mt-4" />
    </div>
    <dl className="grid gap-4">
      <div>
        <dt className="text-label">花语</dt>
        <dd className="mt-1 text-heading">{flower.flowerLanguage}</dd>
      </div>
      <div>
        <dt className="text-label">疗愈寄语</dt>
        <dd className="mt-1 leading-relaxed">"{flower.healingMessage}"</dd>
      </div>
    </dl>
  </article>
)

/** A small flower icon in the colours of the petals. */
export const Petals = ({ color }: { color: string }) => (
  <span
    className="grid size-11 flex-none place-items-center rounded-full text-on-paper"
    style={{ background: getPetalBackground(color) }}
  >
    <Flower2 size={20} />
  </span>
)
