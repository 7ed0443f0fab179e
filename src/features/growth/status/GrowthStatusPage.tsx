import { UpcomingNotice } from '@/blocks/overlays/UpcomingScreen'
import type { ChildProfile } from '../records/familyRecords'

/** The growth of a small child, which is not there yet. */
export const GrowthStatusPage = (_props: { child: ChildProfile }) => <UpcomingNotice title="成长状态" />
