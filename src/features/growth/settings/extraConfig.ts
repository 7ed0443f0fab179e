import type { ChildExtraConfig } from '../records/familyRecords'
import { getProfile, updateChild } from '../records/parentsCorner'

/** Replaces one block of what is known of a profile; the others stay as they are stored now. */
export const saveExtraConfig = (childId: string, block: ChildExtraConfig): Promise<boolean> =>
  updateChild(childId, { extraConfig: { ...getProfile(childId)?.read().extraConfig, ...block } })
