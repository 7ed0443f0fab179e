import type { ChildExtraConfig } from '../records/familyRecords'
import { getProfile, updateChild } from '../records/parentsCorner'

/** Saves some fields of `extraConfig`, and keeps the others. */
export const saveExtraConfig = (childId: string, changes: ChildExtraConfig): Promise<boolean> =>
  updateChild(childId, { extraConfig: { ...getProfile(childId)?.read().extraConfig, ...changes } })
