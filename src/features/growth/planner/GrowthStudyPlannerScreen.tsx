import { UpcomingNotice } from '@/blocks/overlays/UpcomingScreen'
import type { ChildProfile } from '../records/familyRecords'

/** Terms, exams, plans and goals of a profile, which are not there yet. */
export const GrowthStudyPlannerScreen = (_props: { child: ChildProfile }) => <UpcomingNotice title="学习规划" />
