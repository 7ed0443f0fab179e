import { Pencil } from 'lucide-react'
import { useState } from 'react'
import { type BookmarkCategory, bookmarkLibrary } from '@/services/healing/bookmarkLibrary'
import { Button, IconButton } from '@/ui/buttons'
import { FoldMark } from '@/ui/Collapsible'
import { useStored } from '@/ui/hooks/useStored'
import { Modal } from '@/ui/Modal'
import { Row, Rows, RowText } from '@/ui/rows'
import { toggleListItem } from '@/utils/lists'
import { BookmarkEditor } from './BookmarkEditor'
import { createCategory, isWebAddress } from './bookmarkEditing'

/** The default group, which is expanded at first. */
const FEATURED_GROUP_ID = 'youtube_featured'

/** Links to audio on other sites, in groups that the user can edit. */
export function BookmarkLibraryView({ onClose }: { onClose: () => void }) {
  const { categories } = useStored(bookmarkLibrary)
  const [expanded, setExpanded] = useState<readonly string[]>([FEATURED_GROUP_ID])
  const [edited, setEdited] = useState<BookmarkCategory>()
  const toggle = (id: string) => setExpanded(toggleListItem(expanded, id))
  const addCategory = () => {
    const category = createCategory()
    setEdited(category)
    setExpanded([...expanded, category.id])
  }
  return (
    <Modal kind="page" title="在线听书馆" onClose={onClose}>
      <Button className="mb-4" onClick={addCategory}>
        新分组
      </Button>
      <Rows>
        {categories.map((category) => (
          <Category
            key={category.id}
            category={category}
            isOpen={expanded.includes(category.id)}
            onToggle={() => toggle(category.id)}
            onEdit={() => setEdited(category)}
          />
        ))}
      </Rows>
      {edited && <BookmarkEditor category={edited} onClose={() => setEdited(undefined)} />}
    </Modal>
  )
}

type CategoryProps = { category: BookmarkCategory; isOpen: boolean; onToggle: () => void; onEdit: () => void }

function Category({ category, isOpen, onToggle, onEdit }: CategoryProps) {
  const { title, description, links } = category
  return (
    <section>
      <div className="flex items-center">
        <Row as="button" className="min-w-0 flex-1" aria-expanded={isOpen} onClick={onToggle}>
          <FoldMark isOpen={isOpen} />
          <RowText note={description}>
            {title} <span className="nums text-faint text-label">({links.length})</span>
          </RowText>
        </Row>
        <IconButton icon={Pencil} size={18} label={`编辑${title}`} className="at-edge" onClick={onEdit} />
      </div>
      {isOpen && (
        <div className="pb-3 pl-7">
          <Rows as="ul">
            {links.map(({ id, title, url }) => (
              <li key={id}>
                <Row as="a" href={isWebAddress(url) ? url : undefined} target="_blank" rel="noopener noreferrer">
                  <RowText note={url} written>
                    {title}
                  </RowText>
                </Row>
              </li>
            ))}
          </Rows>
          <Button kind="link" onClick={onEdit}>
            添加书签
          </Button>
        </div>
      )}
    </section>
  )
}
