import { EllipsisVertical, type LucideIcon } from 'lucide-react'
import { useState } from 'react'
import { IconButton } from './buttons'
import { Modal } from './Modal'
import { Row, Rows, RowText } from './rows'

type MenuEntry = {
  icon: LucideIcon
  label: string
  run: () => unknown
  /** The menu stays until `run` has answered that it succeeded, so that another try is one tap away. */
  staysOpen?: boolean
}
type PageMenuProps = { title?: string; entries: readonly MenuEntry[] }

/** What a page can do besides, behind one button of its header. */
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
                  setOpen(staysOpen)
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
