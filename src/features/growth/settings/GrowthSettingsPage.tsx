import { UpcomingNotice } from '@/blocks/overlays/UpcomingScreen'
import type { ChildProfile } from '../records/familyRecords'

/** Measurements and data of a profile, which are not there yet. */
export const GrowthSettingsPage = (_props: { child: ChildProfile }) => <UpcomingNotice title="配置管理" />
