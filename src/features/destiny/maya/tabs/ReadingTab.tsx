import { HelpInDanger } from '@/blocks/chat/HelpInDanger'
import { Button } from '@/ui/buttons'
import { ChoiceGroup, TextArea } from '@/ui/fields'
import type { MayaFocus } from '../mayaInformation'
import type { MayaReading } from '../useMayaReading'
import { MayaPanel } from './MayaPanel'

const FOCUSES: readonly { value: MayaFocus; label: string; needsBirth?: boolean }[] = [
  { value: 'all', label: '综合解析' },
  { value: 'today', label: '今日能量' },
  { value: 'birth', label: '出生图', needsBirth: true },
  { value: 'totem', label: '图腾网络', needsBirth: true },
]

type ReadingTabProps = {
  focus: MayaFocus
  onFocus: (focus: MayaFocus) => void
  isBirthKnown: boolean
  concern: string
  onConcern: (concern: string) => void
  reading: MayaReading
  onAsk: () => void
}

export const ReadingTab = ({ focus, onFocus, isBirthKnown, concern, onConcern, reading, onAsk }: ReadingTabProps) => (
  <>
    <div className="mt-8 grid gap-6">
      <ChoiceGroup
        label="解析焦点"
        value={focus}
        options={FOCUSES.filter(({ needsBirth }) => isBirthKnown || !needsBirth)}
        onChange={onFocus}
      />
      {/* The reading for 今日能量 ignores this text. */}
      <TextArea
        label="补充关注点（可选）"
        showLabel
        placeholder="例如：感情/工作推进/健康习惯/学习计划……"
        value={concern}
        onChange={onConcern}
      />
      <HelpInDanger always text={concern} />
      <Button kind="primary" busy={reading.isBusy} onClick={onAsk}>
        生成 AI 解析
      </Button>
    </div>
    <div className="mt-8">
      <MayaPanel
        title="AI解析"
        reading={reading}
        hint="点击“生成 AI 解析”，将今日能量、出生图与图腾网络转化为可执行建议。"
      />
    </div>
  </>
)
