import {
  array,
  check,
  fallback,
  finite,
  type GenericSchema,
  type InferOutput,
  minLength,
  nullable,
  number,
  object,
  pipe,
  record,
  safeParse,
  startsWith,
  string,
  transform,
  trim,
  union,
} from 'valibot'
import {
  DateKey,
  isRecord,
  parseJson,
  type StoredValue,
  saveRecord,
  saveValue,
  storedList,
  storedValue,
} from '@/platform/storedValue'
import { randomCharacters, withUniqueIds } from '@/utils/ids'
import { estimateExerciseCalories } from '../prompts/exercise'

export const createRecordId = () => randomCharacters(9)

let latestTypeId = 0
/** Contains the current time; ids created in the same millisecond get consecutive numbers. */
function createTypeId() {
  latestTypeId = Math.max(Date.now(), latestTypeId + 1)
  return `custom_${latestTypeId}`
}

/** No exercise takes more minutes or burns more kilocalories. Higher amounts are invalid. */
const MAX_AMOUNT = 100_000

const Name = pipe(string(), trim(), minLength(1))
const Amount = pipe(
  number(),
  finite(),
  check((amount) => amount > 0 && amount <= MAX_AMOUNT),
  transform((amount) => Math.max(1, Math.round(amount))),
)

const ExerciseRecordSchema = object({
  id: fallback(Name, createRecordId),
  /** The name of the exercise type, not its id: the record stays readable when a custom type is deleted. */
  type: Name,
  /** Minutes. */
  duration: Amount,
  /** Kilocalories. */
  calories: Amount,
  date: DateKey,
  timestamp: fallback(string(), ''),
})
export type ExerciseRecord = InferOutput<typeof ExerciseRecordSchema>

/** The metabolic equivalent of custom types: how many times the energy of sitting still they take. */
const CUSTOM_MET = 5
const CustomTypeSchema = object({
  id: fallback(pipe(string(), startsWith('custom_')), createTypeId),
  name: Name,
  category: fallback(string(), '平时'),
  met: fallback(number(), CUSTOM_MET),
})
export type ExerciseType = InferOutput<typeof CustomTypeSchema>

export const EXERCISE_TYPES: readonly ExerciseType[] = [
  { id: 'walking', name: '快走', category: '有氧', met: 3.5 },
  { id: 'running', name: '慢跑', category: '有氧', met: 7 },
  { id: 'cycling', name: '骑行', category: '有氧', met: 7.5 },
  { id: 'swimming', name: '游泳', category: '有氧', met: 6 },
  { id: 'yoga', name: '瑜伽', category: '拉伸', met: 2.5 },
  { id: 'strength', name: '力量训练', category: '力量', met: 5 },
  { id: 'hiit', name: 'HIIT', category: '有氧', met: 8 },
  { id: 'rope_jumping', name: '跳绳', category: '有氧', met: 11 },
  { id: 'basketball', name: '篮球', category: '球类', met: 8 },
  { id: 'football', name: '足球', category: '球类', met: 8 },
  { id: 'tennis', name: '网球', category: '球类', met: 7.3 },
  { id: 'climbing', name: '爬山', category: '有氧', met: 6.3 },
  { id: 'plank', name: '平板支撑', category: '力量', met: 3 },
  { id: 'dance', name: '跳舞', category: '有氧', met: 5 },
]

/** The built-in types come first. */
export const listExerciseTypes = (customTypes: readonly ExerciseType[]): ExerciseType[] => [
  ...EXERCISE_TYPES,
  ...customTypes,
]

export const createExerciseType = (name: string, category: string): ExerciseType => ({
  id: createTypeId(),
  name,
  category,
  met: CUSTOM_MET,
})

type AssessmentQuestion = {
  id: string
  title: string
  type: 'single' | 'multi'
  options: readonly { label: string; value: number }[]
}

/** The daily target in kilocalories is `intensity_pref` × `frequency` + `body_state`, adjusted by the constitution. */
export const EXERCISE_ASSESSMENT_QUESTIONS: readonly AssessmentQuestion[] = [
  {
    id: 'intensity_pref',
    title: '您倾向的运动强度？',
    type: 'single',
    options: [
      { label: '低强度 (散步、拉伸)', value: 150 },
      { label: '中强度 (慢跑、游泳)', value: 300 },
      { label: '高强度 (HIIT、球类)', value: 500 },
    ],
  },
  {
    id: 'frequency',
    title: '您每周计划运动几天？',
    type: 'single',
    options: [
      { label: '1-2 天', value: 0.8 },
      { label: '3-4 天', value: 1 },
      { label: '5 天以上', value: 1.2 },
    ],
  },
  {
    id: 'body_state',
    title: '您当前的身体状态？',
    type: 'multi',
    options: [
      { label: '腰椎/颈椎不适', value: -50 },
      { label: '膝盖损伤风险', value: -50 },
      { label: '经常加班疲劳', value: -30 },
      { label: '精力充沛', value: 50 },
    ],
  },
]

/** By question id: the value of the chosen option, or the values of all ticked ones. */
const AssessmentSchema = record(string(), union([number(), array(number())]))
export type ExerciseAssessment = InferOutput<typeof AssessmentSchema>

const DEFAULT_TARGET_KCAL = 300

/** The user's exercise records and custom exercise types, and the daily calorie target. */
export class ExerciseRecordStore {
  /** In the order in which they were added. */
  readonly records = storedList('solvane_exercise_records_v1', ExerciseRecordSchema)
  readonly customTypes = storedList('solvane_custom_exercise_types_v1', CustomTypeSchema)
  /** Kilocalories a day. */
  readonly target = storedValue('solvane_exercise_target_v1', Amount, () => DEFAULT_TARGET_KCAL)
  readonly assessment = storedValue('solvane_exercise_assessment_v1', nullable(AssessmentSchema), () => null)

  static getInstance = () => exerciseRecordStore

  constructor() {
    // Node has no `dispatchEvent`.
    this.records.subscribe(() => globalThis.dispatchEvent?.(new Event('exercise-records-updated')))
  }

  getRecords = (): ExerciseRecord[] => this.records.read()
  saveRecord = (added: ExerciseRecord): Promise<boolean> => saveRecord(this.records, added, 'last')
  async updateRecord(changed: ExerciseRecord): Promise<boolean> {
    return this.getRecords().some(({ id }) => id === changed.id) && saveRecord(this.records, changed)
  }
  deleteRecord = (id: string): Promise<boolean> =>
    this.records.change((records) => records.filter((exercise) => exercise.id !== id))

  getCustomTypes = (): ExerciseType[] => this.customTypes.read()
  saveCustomType = (type: ExerciseType): Promise<boolean> => saveRecord(this.customTypes, type, 'last')
  getAllTypes = (): ExerciseType[] => listExerciseTypes(this.getCustomTypes())

  /** Never rejects: by default, resolves to an estimate from the duration if the AI fails. */
  calculateCalories = estimateExerciseCalories

  getTarget = (): number => this.target.read()
  saveTarget = (kilocalories: number): Promise<boolean> => saveValue(this.target, kilocalories)
  getAssessment = (): ExerciseAssessment | null => this.assessment.read()
  saveAssessment = (answers: ExerciseAssessment): Promise<boolean> => saveValue(this.assessment, answers)

  exportData = (): string => JSON.stringify({ records: this.getRecords(), customTypes: this.getCustomTypes() }, null, 2)

  /**
   * Replaces the stored lists with those of an exported text; lists that the text doesn't contain stay. If one is
   * invalid, returns `false` and changes nothing.
   */
  importData(text: string): boolean {
    const file = parseJson(text)
    if (!isRecord(file)) return false
    const { records = [], customTypes = [] } = file
    const importedRecords = parseItems(records, ExerciseRecordSchema)
    const importedTypes = parseItems(customTypes, CustomTypeSchema)
    if (!importedRecords || !importedTypes) return false
    const restoreRecords = replaceItems(this.records, 'records' in file ? importedRecords : this.getRecords())
    const restoreTypes = replaceItems(this.customTypes, 'customTypes' in file ? importedTypes : this.getCustomTypes())
    this.undoImport = () => {
      restoreRecords()
      restoreTypes()
    }
    return true
  }

  /** Undoes the latest import. Each one replaces this function, so that an undo button keeps that of its own import. */
  undoImport = () => {}
}

/** Returns the valid items of an imported list, with unique ids; `undefined` if it is no list or all are invalid. */
function parseItems<Item extends { id: string }>(
  list: unknown,
  schema: GenericSchema<unknown, Item>,
): Item[] | undefined {
  if (!Array.isArray(list)) return undefined
  const results = list.map((item) => safeParse(schema, item))
  const items = results.flatMap((result) => (result.success ? [result.output] : []))
  const isInvalid = items.length === 0 && list.length > 0
  return isInvalid ? undefined : withUniqueIds(items)
}

/** Returns an undo function, which leaves items that were added since then. */
function replaceItems<Item extends { id: string }>(list: StoredValue<Item[]>, items: Item[]) {
  const before = list.read()
  const knownIds = new Set([...before, ...items].map(({ id }) => id))
  void list.write(items)
  return () => void list.change((current) => [...before, ...current.filter(({ id }) => !knownIds.has(id))])
}

export const exerciseRecordStore = new ExerciseRecordStore()
