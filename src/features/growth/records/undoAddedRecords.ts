import type { ChildProfile } from './familyRecords'
import { getProfile } from './parentsCorner'

type WithId = { id: string }

const isSame = <Item extends object>(one: Item, other: Item | undefined) =>
  other !== undefined &&
  (Object.keys({ ...one, ...other }) as (keyof Item)[]).every(
    (name) => JSON.stringify(one[name]) === JSON.stringify(other[name]),
  )

/** Tells of a record whether it came with the later list and is still as it came. */
function cameWith<Item extends WithId>(before: readonly Item[], after: readonly Item[]) {
  const known = new Set(before.map(({ id }) => id))
  const added = new Map(after.filter(({ id }) => !known.has(id)).map((item) => [item.id, item]))
  return (item: Item) => isSame(item, added.get(item.id))
}

/** Which term is the current one says nothing of the term itself. */
const unmarked = <Term extends { isActive: boolean }>(term: Term): Term => ({ ...term, isActive: false })

/**
 * Takes the terms, subjects and exam results out of a profile that it has in `after` and had not in `before`. What was
 * changed since stays, and so does a term or subject to which an exam was added since.
 */
export const undoAddedRecords = (childId: string, before: ChildProfile, after: ChildProfile) =>
  getProfile(childId)?.change((current) => {
    const isAddedExam = cameWith(before.academicRecords, after.academicRecords)
    const isAddedSubject = cameWith(before.subjectSettings, after.subjectSettings)
    const isAddedTerm = cameWith(before.semesters.map(unmarked), after.semesters.map(unmarked))

    const academicRecords = current.academicRecords.filter((exam) => !isAddedExam(exam))
    const earlier = new Map(before.academicRecords.map((exam) => [exam.id, exam]))
    const since = academicRecords.filter((exam) => !isSame(exam, earlier.get(exam.id)))
    const usedTerms = new Set(since.map(({ semesterId }) => semesterId))
    const usedSubjects = new Set(since.map(({ subjectName }) => subjectName))

    const semesters = current.semesters.filter((term) => usedTerms.has(term.id) || !isAddedTerm(unmarked(term)))
    const currentBefore = before.semesters.find(({ isActive }) => isActive)?.id
    return {
      ...current,
      academicRecords,
      subjectSettings: current.subjectSettings.filter(
        (subject) => usedSubjects.has(subject.name) || !isAddedSubject(subject),
      ),
      semesters: semesters.some(({ isActive }) => isActive)
        ? semesters
        : semesters.map((term) => ({ ...term, isActive: term.id === currentBefore })),
    }
  })
