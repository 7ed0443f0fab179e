import { Baby, BriefcaseBusiness, GraduationCap, type LucideIcon } from 'lucide-react'
import type { StageGroup } from './records/stages'

export const STAGE_ICONS: Record<StageGroup, LucideIcon> = {
  early: Baby,
  student: GraduationCap,
  adult: BriefcaseBusiness,
}
