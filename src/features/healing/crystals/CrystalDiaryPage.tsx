import { OnDemandAiPanel } from '@/blocks/ai/OnDemandAiPanel'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { HelpInDanger } from '@/blocks/chat/HelpInDanger'
import { findCrystal } from '@/services/catalogue/crystals'
import { requestDiaryGuidance } from '@/services/prompts/crystals'
import { Button } from '@/ui/buttons'
import { Row, RowText } from '@/ui/rows'
import { CrystalSwatch } from './CrystalSwatch'
import { type CrystalLogEntry, saveCrystalGuidance } from './crystalDiary'

type CrystalDiaryPageProps = { log: CrystalLogEntry; onEdit: () => void }

/** A saved diary entry, with AI guidance on request. */
export function CrystalDiaryPage({ log, onEdit }: CrystalDiaryPageProps) {
  const crystal = findCrystal(log.crystalId)
  const guidance = useAiAnswer({
    id: `crystal_diary:${log.id}`,
    ask: () => requestDiaryGuidance(log),
    read: () => log.aiGuidance || undefined,
    keep: (answer) => void saveCrystalGuidance(log.id, answer),
  })
  return (
    <div className="mt-3">
      <Row className="border-line border-b">
        <CrystalSwatch crystal={crystal} className="size-12" />
        <RowText note="能量共振">
          <span className="font-display font-semibold text-title">{crystal?.name}</span>
        </RowText>
        <Button kind="link" onClick={onEdit}>
          修改
        </Button>
      </Row>
      <p className="mt-6 break-words text-heading text-soft leading-relaxed">
        我的情绪从{log.beforeEmotion}转向了
        <strong className="font-medium text-paper">{log.afterEmotion}</strong>
      </p>
      {log.note && <p className="mt-4 whitespace-pre-wrap break-words leading-relaxed">“{log.note}”</p>}
      <HelpInDanger text={[log.beforeEmotion, log.afterEmotion, log.note].join('。')} className="mt-6" />
      <div className="mt-section">
        <OnDemandAiPanel
          reading={guidance}
          title="水晶精灵的心灵指引"
          askLabel="请求心灵指引"
          note="基于你的能量转化记录"
          waiting="正在聆听水晶的低语..."
          asksElsewhere
        >
          <Button kind="link" onClick={guidance.ask}>
            重新连接
          </Button>
        </OnDemandAiPanel>
      </div>
    </div>
  )
}
