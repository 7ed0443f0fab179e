import { useState } from 'react'
import { Tabs } from '@/ui/fields'
import { PageFooter, PageFrame } from '@/ui/PageFrame'
import { LiuyaoTab } from './LiuyaoTab'
import { MeihuaTab } from './MeihuaTab'
import { QimenPanel } from './QimenPanel'

const TABS = [
  { id: 'MEIHUA', label: '梅花易数', Tab: MeihuaTab },
  { id: 'LIUYAO', label: '六爻占卜', Tab: LiuyaoTab },
  { id: 'QIMEN', label: '奇门遁甲', Tab: QimenPanel },
] as const

/** Three methods of divination, one per tab. Hidden tabs keep their input and results. */
export function IChingDivinationScreen({ onBack }: { onBack: () => void }) {
  const [tab, setTab] = useState<(typeof TABS)[number]['id']>('MEIHUA')
  return (
    <PageFrame title="卦象探索" onBack={onBack}>
      <div className="py-6">
        <h2 className="font-display text-title">问道求真</h2>
        <p className="text-small text-soft">观象明理 · 预知天机</p>
      </div>
      <Tabs label="起卦方式" value={tab} tabs={TABS} onChange={setTab} />
      {TABS.map(({ id, Tab }) => (
        <div key={id} hidden={id !== tab}>
          <Tab />
        </div>
      ))}
      <PageFooter lines={['占卜使用说明', '本工具为文化学习参考，实际占卜需结合卦辞、五行生克及外应综合判断。']} />
    </PageFrame>
  )
}
