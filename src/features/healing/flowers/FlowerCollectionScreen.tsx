import { Flower2, X } from 'lucide-react'
import { useId, useState } from 'react'
import { IconButton } from '@/ui/buttons'
import { ModalLayer } from '@/ui/Modal'
import { PageFrame } from '@/ui/PageFrame'
import { SearchField } from '@/ui/SearchField'
import { EmptyState } from '@/ui/states'
import { FlowerCard, Petals } from './FlowerCard'
import { FLOWER_CATEGORIES, FLOWERS, type Flower, type FlowerCategory } from './flowerCatalogue'
import { searchFlowers } from './searchFlowers'

/** All flowers by category, with a search field. */
export function FlowerCollectionScreen({ onBack }: { onBack: () => void }) {
  const [category, setCategory] = useState<FlowerCategory>('healing')
  const [query, setQuery] = useState('')
  const [opened, setOpened] = useState<Flower>()
  const found = query ? searchFlowers(query) : FLOWERS.filter((flower) => flower.category === category)
  return (
    <PageFrame title="花语集" onBack={onBack}>
      <SearchField name="搜索花语" placeholder="搜索花名、花语、英文名..." value={query} onChange={setQuery} />
      {query ? (
        <p className="mt-5 text-small text-soft" role="status">
          找到 {found.length} 个结果
        </p>
      ) : (
        <div className="mt-5 flex flex-wrap gap-2">
          {FLOWER_CATEGORIES.map(({ id, label, icon }) => (
            <button
              key={id}
              type="button"
              className="choice flex-[1_0_auto] px-1"
              aria-pressed={id === category}
              onClick={() => setCategory(id)}
            >
              <span className="emoji">{icon}</span>
              {label}
            </button>
          ))}
        </div>
      )}
      {found.length === 0 ? (
        <EmptyState emblem="花" heading="没有找到匹配的花卉" />
      ) : (
        <div className="facts-grid mt-4">
          {found.map((flower) => (
            <button key={flower.id} type="button" onClick={() => setOpened(flower)}>
              <Petals color={flower.color} />
              <span className="mt-3 font-display font-semibold text-heading">{flower.name}</span>
              <span className="text-faint text-label">{flower.englishName}</span>
              <span className="mt-1 text-small text-soft">{flower.flowerLanguage}</span>
            </button>
          ))}
        </div>
      )}
      {opened && <FlowerPreview flower={opened} onClose={() => setOpened(undefined)} />}
    </PageFrame>
  )
}

function FlowerPreview({ flower, onClose }: { flower: Flower; onClose: () => void }) {
  const heading = useId()
  return (
    <ModalLayer labelledBy={heading} onDismiss={onClose}>
      <div className="modal-appear my-auto max-h-[92dvh] w-[calc(100%-2.5rem)] overflow-y-auto rounded-panel">
        <FlowerCard
          flower={flower}
          headingId={heading}
          top={
            <>
              <Flower2 size={24} />
              <IconButton icon={X} label="关闭" className="at-edge text-paper" onClick={onClose} />
            </>
          }
        />
      </div>
    </ModalLayer>
  )
}
