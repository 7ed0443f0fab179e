import { ChevronDown, ChevronUp, Pencil, Trash2 } from 'lucide-react'
import { useState } from 'react'
import { Button, IconButton } from '@/ui/buttons'
import { ChoiceLine } from '@/ui/ChoiceLine'
import { offerUndo } from '@/ui/deletion'
import { Form, TextField } from '@/ui/fields'
import { SectionHead } from '@/ui/PageFrame'
import { Row, Rows, RowText } from '@/ui/rows'
import { AddLine } from './AddLine'
import { asPublisherOptions, type GamePublisher } from './trackedGames'
import { addPublisher, deletePublisher, renamePublisher, selectPublisher } from './trackerStore'

type PublisherManagementProps = { publishers: readonly GamePublisher[]; current: GamePublisher | undefined }

/** Selects a publisher. Unfolded, also adds, renames and deletes publishers. */
export function PublisherManagement({ publishers, current }: PublisherManagementProps) {
  const [isOpen, setOpen] = useState(false)
  return (
    <section className="mt-6">
      <SectionHead title="发行商管理">
        <FoldToggle isOpen={isOpen} onToggle={setOpen} />
      </SectionHead>
      <ChoiceLine
        label="发行商"
        value={current?.id}
        options={asPublisherOptions(publishers)}
        onChange={selectPublisher}
      />
      <div hidden={!isOpen} className="mt-4">
        <AddLine name="发行商名称" placeholder="输入发行商名称" add={addPublisher} />
        <PublisherRows publishers={publishers} />
      </div>
    </section>
  )
}

function PublisherRows({ publishers }: { publishers: readonly GamePublisher[] }) {
  const [edited, setEdited] = useState<GamePublisher>()
  const remove = (publisher: GamePublisher) => {
    const restore = deletePublisher(publisher)
    offerUndo(`已删除「${publisher.name}」和它的游戏`, restore)
  }
  const rename = ({ id, name }: GamePublisher) => {
    if (renamePublisher(id, name)) setEdited(undefined)
  }
  return (
    <Rows as="ul" className="mt-2">
      {publishers.map((publisher) => {
        const { id, name } = publisher
        const isEdited = id === edited?.id
        return (
          <Row as="li" key={id}>
            {isEdited ? (
              <Form className="flex-1" onSubmit={() => rename(edited)}>
                <div className="flex items-end gap-3">
                  <div className="min-w-0 flex-1">
                    <TextField
                      label=""
                      aria-label="发行商名称"
                      autoFocus
                      value={edited.name}
                      onChange={(text) => setEdited({ id, name: text })}
                    />
                  </div>
                  <Button type="submit" small>
                    保存
                  </Button>
                </div>
              </Form>
            ) : (
              <>
                <RowText written>{name}</RowText>
                <IconButton icon={Pencil} size={18} label={`修改${name}`} onClick={() => setEdited(publisher)} />
              </>
            )}
            <IconButton
              icon={Trash2}
              size={18}
              label={`删除${name}`}
              className="at-edge"
              onClick={() => remove(publisher)}
            />
          </Row>
        )
      })}
    </Rows>
  )
}

type FoldToggleProps = { isOpen: boolean; onToggle: (isOpen: boolean) => void }

const FoldToggle = ({ isOpen, onToggle }: FoldToggleProps) => (
  <Button
    kind="link"
    small
    icon={isOpen ? ChevronUp : ChevronDown}
    aria-expanded={isOpen}
    onClick={() => onToggle(!isOpen)}
  >
    {isOpen ? '收起' : '展开'}
  </Button>
)
