import { Coins, Waves } from 'lucide-react'
import { type ReactNode, useEffect, useState } from 'react'
import { Button } from '@/ui/buttons'
import { Tabs } from '@/ui/fields'
import { useStored } from '@/ui/hooks/useStored'
import { useUnmount } from '@/ui/hooks/useUnmount'
import { Bar } from '@/ui/measures'
import { PageFrame } from '@/ui/PageFrame'
import { FishingLog } from './FishingLog'
import { BaitPanel, LakePanel, RodPanel, StoragePanel } from './FishingPanels'
import { FishingScene } from './FishingScene'
import { FISHING_BAITS, FISHING_LAKES, FISHING_RODS, findRow } from './fishingCatalogue'
import { toReadableColor } from './fishingColors'
import { createFishingController } from './fishingController'
import { countBait, type FishingSave, fishingExpForLevel } from './fishingRules'
import { fishingSave } from './fishingSave'

type PanelId = 'fish' | 'rod' | 'bait' | 'inventory'

export function FishingGameScreen({ onBack }: { onBack: () => void }) {
  const [controller] = useState(createFishingController)
  useEffect(() => controller.open(), [controller])
  useUnmount(controller.close)
  const save = useStored(fishingSave)
  const cast = useStored(controller)
  const [panel, setPanel] = useState<PanelId>('fish')
  const { showsLog, isPending = false } = cast

  const panels: Record<PanelId, ReactNode> = {
    fish: <LakePanel save={save} controller={controller} />,
    rod: <RodPanel save={save} controller={controller} />,
    bait: <BaitPanel save={save} controller={controller} isPending={isPending} />,
    inventory: <StoragePanel save={save} controller={controller} />,
  }
  return (
    <PageFrame title="欢乐钓鱼" onBack={onBack} actions={<Purse save={save} />}>
      <Tabs label="钓鱼面板" value={panel} tabs={buildStatusTabs(save)} onChange={setPanel} />
      <div className="mt-4">
        <FishingScene lake={findRow(FISHING_LAKES, save.currentLake)} cast={cast} />
      </div>
      {/* The padding at the end lets users scroll everything out from under the log. */}
      <div className={showsLog ? 'pb-[calc(40dvh+5rem)]' : 'pb-32'}>
        <div key={panel} className="mt-6 transition-opacity duration-300 starting:opacity-0">
          {panels[panel]}
        </div>
      </div>
      <div className="pointer-events-none fixed inset-x-0 bottom-0 z-20 mx-auto max-w-page">
        <div className="px-gutter">
          <FishingLog messages={save.messages} isOpen={showsLog} onToggle={controller.toggleLog} />
        </div>
        <div className="relative bg-linear-to-t from-70% from-ground px-gutter pt-3 pb-[calc(16px+env(safe-area-inset-bottom))]">
          <Button
            kind="primary"
            icon={Waves}
            busy={isPending}
            className="pointer-events-auto w-full"
            onClick={controller.castLine}
          >
            {isPending ? '与水搏斗中...' : '抛竿垂钓'}
          </Button>
        </div>
      </div>
    </PageFrame>
  )
}

/** Coins and level, at the end of the header. */
const Purse = ({ save: { money, level, exp } }: { save: FishingSave }) => (
  <p className="nums mr-[12px] grid flex-none gap-1 text-right">
    <span className="flex items-center justify-end gap-1 text-ochre text-small">
      <Coins size={16} aria-label="金币" />
      {money}
    </span>
    <span className="flex items-center gap-2 text-micro text-soft">
      Lv.{level}
      <Bar label="经验" percent={(exp / fishingExpForLevel(level)) * 100} tint="azure" className="w-[56px]" />
    </span>
  </p>
)

/** Tab labels with the current lake, rod and bait, and the number of stored fish. */
function buildStatusTabs(save: FishingSave) {
  const lake = findRow(FISHING_LAKES, save.currentLake)
  const rod = findRow(FISHING_RODS, save.currentRod)
  const bait = findRow(FISHING_BAITS, save.currentBait)
  const statusTab = (id: PanelId, name: string, value: string, color?: string) => ({
    id,
    label: (
      <span className="grid h-full content-start justify-items-center gap-0.5 px-0.5 py-2 large-text:px-0">
        <span className="text-label">{name}</span>
        <span className="nums text-balance text-small leading-snug" style={{ color }}>
          {value}
        </span>
      </span>
    ),
  })
  return [
    statusTab('fish', '水域', lake?.name ?? '未选择', lake && toReadableColor(lake.color)),
    statusTab('rod', '钓竿', rod?.name ?? '未装备', rod && toReadableColor(rod.color)),
    statusTab(
      'bait',
      '饵料',
      bait ? `${bait.name}(${countBait(save, bait.id)})` : '未选择',
      bait && toReadableColor(bait.color),
    ),
    statusTab('inventory', '库存', `${save.caughtFish.length} 尾`, 'var(--color-ochre)'),
  ]
}
