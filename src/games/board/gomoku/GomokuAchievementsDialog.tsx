import { Check, Lock } from 'lucide-react'
import { Modal } from '@/ui/Modal'
import { Row, Rows, RowText } from '@/ui/rows'
import { GOMOKU_ACHIEVEMENTS, type GomokuStats } from './stats'

type GomokuAchievementsDialogProps = { stats: GomokuStats; onClose: () => void }

export const GomokuAchievementsDialog = ({ stats, onClose }: GomokuAchievementsDialogProps) => (
  <Modal title="成就系统" onClose={onClose}>
    <Rows as="ul">
      {GOMOKU_ACHIEVEMENTS.map(({ id, name, description, icon }) => {
        const unlocked = stats.achievements[id]?.unlocked
        return (
          <Row key={id} as="li" className={unlocked ? '' : 'text-soft'}>
            <span
              aria-hidden
              className={`w-[calc(1.4em*var(--text-zoom))] text-center text-title ${unlocked ? '' : 'opacity-40 grayscale'}`}
            >
              {icon}
            </span>
            <RowText note={description}>{name}</RowText>
            {unlocked ? (
              <Check size={18} className="text-jade" aria-label="已解锁" />
            ) : (
              <Lock size={18} className="text-faint" aria-label="未解锁" />
            )}
          </Row>
        )
      })}
    </Rows>
  </Modal>
)
