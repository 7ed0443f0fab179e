/** The nine constitution types of traditional Chinese medicine. `CONSTITUTION_TYPES` has their descriptions. */
export const CONSTITUTION_NAMES = {
  pinghe: '平和质',
  qixu: '气虚质',
  yangxu: '阳虚质',
  yinxu: '阴虚质',
  tanshi: '痰湿质',
  shire: '湿热质',
  xueyu: '血瘀质',
  qiyu: '气郁质',
  tebing: '特禀质',
}
export type ConstitutionId = keyof typeof CONSTITUTION_NAMES

const IDS_AND_NAMES = Object.entries(CONSTITUTION_NAMES) as [ConstitutionId, string][]

/** The Chinese name of a type. Other texts, such as a name that was stored in place of the id, are returned trimmed. */
export function getConstitutionName(idOrName: string | undefined): string {
  const text = idOrName?.trim() ?? ''
  return IDS_AND_NAMES.find(([id]) => id === text)?.[1] ?? text
}

/** Returns the id for an id or a name; `undefined` for any other text. */
export function findConstitutionId(idOrName: string | undefined): ConstitutionId | undefined {
  const text = idOrName?.trim()
  return IDS_AND_NAMES.find(([id, name]) => text === id || text === name)?.[0]
}

/** Returns the id for an id or a name, and any other text trimmed; `undefined` for an empty one. */
export const normalizeConstitutionId = (idOrName: string | undefined): string | undefined =>
  findConstitutionId(idOrName) ?? (idOrName?.trim() || undefined)

/** For prompts: "qixu (气虚质)". The id is included because other records in the prompt refer to it. */
export const describeConstitution = (id: string | undefined) => id && `${id} (${getConstitutionName(id)})`
