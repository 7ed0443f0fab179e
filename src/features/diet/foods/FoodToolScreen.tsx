import { BookOpen } from 'lucide-react'
import { Activity, useState } from 'react'
import type { UserProfile } from '@/services/profile/userProfile'
import { openOverlay } from '@/services/windowEvents'
import { IconButton } from '@/ui/buttons'
import { Tabs } from '@/ui/fields'
import { PageFrame } from '@/ui/PageFrame'
import { FoodComparing } from './FoodComparing'
import { FoodQuery } from './FoodQuery'
import { FoodRanking } from './FoodRanking'

const TOOLS = [
  { id: 'query', label: '营养查询', Tool: FoodQuery },
  { id: 'pk', label: '营养PK', Tool: FoodComparing },
  { id: 'leaderboard', label: '营养排行', Tool: FoodRanking },
] as const

type FoodToolScreenProps = {
  profile: UserProfile
  onBack: () => void
  initialTool: (typeof TOOLS)[number]['id']
}

/** AI tools about food. Each keeps its input and results while another is shown. */
export function FoodToolScreen({ profile, onBack, initialTool }: FoodToolScreenProps) {
  const [shown, setShown] = useState(initialTool)
  const bodyType = profile.bodyType?.trim() || '未知'
  return (
    <PageFrame
      title="Food Nutrition"
      subtitle="AI 智能食物营养分析"
      onBack={onBack}
      actions={<IconButton icon={BookOpen} label="食物百科" onClick={() => openOverlay('food_encyclopedia')} />}
    >
      <Tabs label="营养工具" value={shown} tabs={TOOLS} onChange={setShown} />
      {TOOLS.map(({ id, Tool }) => (
        <Activity key={id} mode={id === shown ? 'visible' : 'hidden'}>
          <Tool bodyType={bodyType} />
        </Activity>
      ))}
    </PageFrame>
  )
}
