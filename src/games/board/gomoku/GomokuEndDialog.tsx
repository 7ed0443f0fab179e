import { formatGameClock } from '@/services/games/playTime'
import { Button } from '@/ui/buttons'
import { Modal } from '@/ui/Modal'
import type { GomokuEnd } from './controller'

type GomokuEndDialogProps = {
  end: GomokuEnd
  /** Whole seconds. */
  gameTime: number
  moveCount: number
  onNewGame: () => void
  /** Leaves the last position on the board. */
  onClose: () => void
}

const TITLES = { win: '🎉 你赢了！', loss: '😔 AI赢了', draw: '🤝 平局' }

export const GomokuEndDialog = ({
  end: { result, progress },
  gameTime,
  moveCount,
  onNewGame,
  onClose,
}: GomokuEndDialogProps) => (
  <Modal
    kind="dialog"
    title={TITLES[result]}
    onClose={onClose}
    footer={
      <Button kind="primary" onClick={onNewGame}>
        再来一局
      </Button>
    }
  >
    <p>
      游戏时间: {formatGameClock(gameTime)}
      <br />
      总步数: {moveCount}
    </p>
    <p className="mt-2 text-small text-soft">
      积分等级: Lv.{progress.level} · {progress.levelName}（累计积分 {progress.totalPoints}）
    </p>
  </Modal>
)
