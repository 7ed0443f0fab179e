import { openOverlay } from '@/services/windowEvents'
import { Button } from '@/ui/buttons'
import { lazyPart } from '@/ui/lazyPart'
import { getDisplayName, ProfileAvatar } from '../ProfileAvatar'
import type { ChildProfile } from '../records/familyRecords'
import { getLifeStageLabel, getStageGroup } from '../records/stages'

const GrowthStudyPlannerScreen = lazyPart(
  async () => (await import('../planner/GrowthStudyPlannerScreen')).GrowthStudyPlannerScreen,
)
const GrowthStatusPage = lazyPart(async () => (await import('../status/GrowthStatusPage')).GrowthStatusPage)

/** The growth centre of a profile. Its content depends on the saved stage, not on the age. */
export function GrowthProfileHub({ child }: { child: ChildProfile }) {
  const Content = getStageGroup(child.currentStage) === 'early' ? GrowthStatusPage : GrowthStudyPlannerScreen
  return (
    <>
      <header className="flex flex-wrap items-center gap-3 py-4">
        <ProfileAvatar child={child} shape="rounded-control" />
        <div className="min-w-0 flex-[1_1_calc(5em*var(--text-zoom))]">
          <h2 className="font-display text-heading">成长中心</h2>
          <p className="text-label text-soft [overflow-wrap:anywhere]">
            {getDisplayName(child)} · {getLifeStageLabel(child.currentStage)}阶段
          </p>
        </div>
        <Button kind="link" onClick={() => openOverlay('growth_profiles')}>
          管理档案
        </Button>
      </header>
      <Content child={child} />
    </>
  )
}
