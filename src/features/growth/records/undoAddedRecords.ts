import type { ChildProfile } from './familyRecords'
import { getProfile } from './parentsCorner'

type WithId = { id: string }

const isSame = <Item extends object>(one: Item, other: Item | undefined) =>
  other !== undefined &&
  (Object.keys({ ...one, ...other }) as (keyof Item)[]).every(
    (name) => JSON.stringify(one[name]) === JSON.stringify(other[name]),
  )

/** Returns a function that checks whether a record is only in `after`, and hasn't changed since. */
function createAddedCheck<Item extends WithId>(before: readonly Item[], after: readonly Item[]) {
  const known = new Set(before.map(({ id }) => id))
  const added = new Map(after.filter(({ id }) => !known.has(id)).map((item) => [item.id, item]))
  return (item: Item) => isSame(item, added.get(item.id))
}

/** For comparing terms: becoming or no longer being the current term doesn't count as a change. */
const asInactive = <Term extends { isActive: boolean }>(term: Term): Term => ({ ...term, isActive: false })

/**
 * Removes the terms, subjects and exam results that are in `after`, but not in `before`, from a profile. Keeps those
 * that have changed since, and the terms and subjects of exams that were added or changed since.
 */
export const undoAddedRecords = (childId: string, before: ChildProfile, after: ChildProfile) =>
  getProfile(childId)?.change((current) => {
    const isAddedExam = createAddedCheck(before.academicRecords, after.academicRecords)
    const isAddedSubject = createAddedCheck(before.subjectSettings, after.subjectSettings)
    const isAddedTerm = createAddedCheck(before.semesters.map(asInactive), after.semesters.map(asInactive))

    const academicRecords = current.academicRecords.filter((exam) => !isAddedExam(exam))
    const examsBefore = new Map(before.academicRecords.map((exam) => [exam.id, exam]))
    const changedExams = academicRecords.filter((exam) => !isSame(exam, examsBefore.get(exam.id)))
    const usedTermIds = new Set(changedExams.map(({ semesterId }) => semesterId))
    const usedSubjects = new Set(changedExams.map(({ subjectName }) => subjectName))

    const semesters = current.semesters.filter((term) => usedTermIds.has(term.id) || !isAddedTerm(asInactive(term)))
    // Becomes the current term again if the present one is removed.
    const previousCurrentId = before.semesters.find(({ isActive }) => isActive)?.id
    return {
      ...current,
      academicRecords,
      subjectSettings: current.subjectSettings.filter(
        (subject) => usedSubjects.has(subject.name) || !isAddedSubject(subject),
      ),
      semesters: semesters.some(({ isActive }) => isActive)
        ? semesters
        : semesters.map((term) => ({ ...term, isActive: term.id === previousCurrentId })),
    }
  })
