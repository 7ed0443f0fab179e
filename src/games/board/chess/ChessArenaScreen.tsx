import { PageFrame } from '@/ui/PageFrame'
import { XiangqiScreen } from '../xiangqi/XiangqiScreen'

/** The board games of chess, all against the engine. */
export const ChessArenaScreen = ({ onBack }: { onBack: () => void }) => (
  <PageFrame title="象棋对战" subtitle="中国象棋 · AI 对战" onBack={onBack}>
    <XiangqiScreen />
  </PageFrame>
)
