import { ChevronRight, Flower2 } from 'lucide-react'
import type { UserProfile } from '@/services/profile/userProfile'
import { Panel } from '@/ui/Panel'
import { RowText } from '@/ui/rows'

type DailyFlowerCardProps = { profile: UserProfile; onOpen: () => void }

/** The way to the flowers; the flower of the day, which will stand here, is not there yet. */
export const DailyFlowerCard = ({ onOpen }: DailyFlowerCardProps) => (
  <Panel as="button" className="flex items-center gap-4 text-left" onClick={onOpen}>
    <Flower2 size={20} className="text-soft" />
    <RowText note="Daily Flower">每日花语</RowText>
    <ChevronRight size={16} className="text-faint" />
  </Panel>
)
