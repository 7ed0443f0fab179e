import { DESPAIR, EMERGENCY, HARMLESS, NOT_NOW, SELF_HARM, type Signs, SPELLINGS, VIOLENCE } from './dangerSigns'
import { toSimplified } from './toSimplified'

/** Maximum number of characters between two weak signs that count together. */
const MAX_DISTANCE = 15

/** Joins patterns into one regular expression. "…" matches up to 6 characters of the same clause, "……" up to 14. */
const anyOf = (patterns: string[], flags?: string) =>
  new RegExp(patterns.join('|').replaceAll('……', '[^，]{0,14}').replaceAll('…', '[^，]{0,6}'), flags)

const HARMLESS_WORDS = anyOf(HARMLESS, 'g')
const PAST_OR_LEARNT = anyOf(NOT_NOW, 'g')

/** Normalises spelling and punctuation, and replaces harmless phrases by a comma. */
const toRelevantClauses = (text: string) => {
  const clauses = toSimplified(text)
    .toLowerCase()
    .replace(/[\n。！？；：、,!?;:~…—]+/g, '，')
    .replace(/(?<![a-z])\s+|\s+(?![a-z\s])/g, '')
  const corrected = SPELLINGS.reduce((result, [misspelling, word]) => result.replace(misspelling, word), clauses)
  return corrected.replace(HARMLESS_WORDS, '，')
}

const createDetector = ({ clear, weak }: Signs) => {
  const clearSigns = anyOf(clear)
  const weakSigns = anyOf(
    Object.entries(weak).map(([kind, words]) => `(?<${kind}>${words})`),
    'g',
  )
  const hasTwoNearby = (clauses: string) => {
    let last: { kind: string | undefined; end: number } | undefined
    for (const match of clauses.matchAll(weakSigns)) {
      const kind = Object.keys(match.groups ?? {}).find((name) => match.groups?.[name])
      if (last && last.kind !== kind && match.index - last.end <= MAX_DISTANCE) return true
      last = { kind, end: match.index + match[0].length }
    }
    return false
  }
  return (clauses: string) => clearSigns.test(clauses) || hasTwoNearby(clauses)
}

const detectsSelfHarm = createDetector(SELF_HARM)
const detectsViolence = createDetector(VIOLENCE)
const detectsHarm = (clauses: string) => detectsSelfHarm(clauses) || detectsViolence(clauses)
const detectsDespair = createDetector(DESPAIR)
const detectsEmergency = createDetector(EMERGENCY)

/** Whether a text suggests that somebody's life is in danger. `HelpInDanger` then shows emergency numbers. */
export const mentionsDanger = (text: string) => {
  const clauses = toRelevantClauses(text)
  return detectsHarm(clauses) || detectsDespair(clauses) || detectsEmergency(clauses.replace(PAST_OR_LEARNT, '，'))
}

/** Whether a text is about suicide, self-harm or violence. Random results, such as cards, must not answer it. */
export const mentionsHarm = (text: string) => detectsHarm(toRelevantClauses(text))
