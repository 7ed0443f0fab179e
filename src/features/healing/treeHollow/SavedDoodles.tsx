import { Trash2 } from 'lucide-react'
import { IconButton } from '@/ui/buttons'
import { deleteRecord } from '@/ui/deletion'
import { Modal } from '@/ui/Modal'
import { Row, Rows } from '@/ui/rows'
import { formatShortDateTimeZh } from '@/utils/days'
import { type Doodle, savedDoodles } from './doodles'

export const SavedDoodles = ({ doodles, onClose }: { doodles: readonly Doodle[]; onClose: () => void }) => (
  <Modal title="已保存的涂鸦" closeLabel="关闭已保存的涂鸦" onClose={onClose}>
    {doodles.length === 0 && <p className="py-4 text-small text-soft">这里没有涂鸦了。</p>}
    <Rows as="ul">
      {doodles.map((doodle) => {
        const drawnAt = formatShortDateTimeZh(new Date(doodle.createdAt))
        return (
          <Row as="li" key={doodle.id}>
            <img src={doodle.dataUrl} alt="" className="h-28 w-24 flex-none object-contain" />
            <time className="nums flex-1 text-small text-soft">{drawnAt}</time>
            <IconButton
              icon={Trash2}
              size={18}
              label={`删除 ${drawnAt} 的涂鸦`}
              onClick={() => deleteRecord(savedDoodles, doodle, `${drawnAt} 的涂鸦`)}
            />
          </Row>
        )
      })}
    </Rows>
  </Modal>
)
