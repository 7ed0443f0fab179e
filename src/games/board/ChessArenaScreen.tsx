import { useState } from 'react'
import { Tabs } from '@/ui/fields'
import { PageFrame } from '@/ui/PageFrame'
import { ChessScreen } from './chess/ChessScreen'
import { XiangqiScreen } from './xiangqi/XiangqiScreen'

const GAMES = [
  { id: 'xiangqi', label: '中国象棋', Screen: XiangqiScreen },
  { id: 'international', label: '国际象棋', Screen: ChessScreen },
] as const

/** Chinese and international chess. Both games are saved, so only the selected one is mounted. */
export function ChessArenaScreen({ onBack }: { onBack: () => void }) {
  const [openId, setOpenId] = useState<(typeof GAMES)[number]['id']>('xiangqi')
  const { label, Screen } = GAMES.find(({ id }) => id === openId)!
  return (
    <PageFrame title="象棋对战" subtitle={`${label} · AI 对战`} onBack={onBack}>
      <Tabs label="棋类" value={openId} tabs={GAMES} onChange={setOpenId} />
      <Screen />
    </PageFrame>
  )
}
