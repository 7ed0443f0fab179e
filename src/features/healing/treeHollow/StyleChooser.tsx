import { Check } from 'lucide-react'
import { Modal } from '@/ui/Modal'
import { Row, Rows, RowText } from '@/ui/rows'
import { getColour } from '@/ui/tint'
import { TREE_HOLLOW_STYLES } from './styles'
import type { TreeHollow } from './useTreeHollow'

type StyleChooserProps = { treeHollow: TreeHollow; onClose: () => void }

export const StyleChooser = ({ treeHollow: { style: current, chooseStyle }, onClose }: StyleChooserProps) => (
  <Modal title="选择风格" onClose={onClose}>
    <Rows>
      {TREE_HOLLOW_STYLES.map((style) => (
        <Row
          as="button"
          key={style.id}
          aria-current={style === current || undefined}
          onClick={() => {
            onClose()
            chooseStyle(style)
          }}
        >
          <style.icon size={22} color={getColour(style.tint)} />
          <RowText note={style.description}>{style.name}</RowText>
          {style === current && <Check size={18} className="text-(--accent)" />}
        </Row>
      ))}
    </Rows>
  </Modal>
)
