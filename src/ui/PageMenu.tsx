import { EllipsisVertical, type LucideIcon } from 'lucide-react'
import { useState } from 'react'
import { IconButton } from './buttons'
import { Modal } from './Modal'
import { Row, Rows, RowText } from './rows'

type MenuEntry = {
  icon: LucideIcon
  label: string
  run: () => unknown
  /** Closes the menu only once `run` resolves to a truthy value, so that the user can retry. */
  staysOpen?: boolean
}
type PageMenuProps = { title?: string; entries: readonly MenuEntry[] }

/** A "more" button for the page header, which opens a menu of further actions. */
export function PageMenu({ title = '更多', entries }: PageMenuProps) {
  const [open, setOpen] = useState(false)
  return (
    <>
      <IconButton icon={EllipsisVertical} label={title} aria-haspopup="dialog" onClick={() => setOpen(true)} />
      {open && (
        <Modal title={title} onClose={() => setOpen(false)}>
          <Rows>
            {entries.map(({ icon: Icon, label, run, staysOpen = false }) => (
              <Row
                as="button"
                key={label}
                onClick={async () => {
                  if (!staysOpen) setOpen(false)
                  const succeeded = await run()
                  if (staysOpen && succeeded) setOpen(false)
                }}
              >
                <Icon size={20} className="text-soft" />
                <RowText>{label}</RowText>
              </Row>
            ))}
          </Rows>
        </Modal>
      )}
    </>
  )
}
