import { DESPAIR, EMERGENCY, HARMLESS, NOT_NOW, SELF_HARM, type Signs, SPELLINGS, VIOLENCE } from './dangerSigns'

/** How many characters may lie between two weak signs that belong together. */
const NEARBY = 15

/** One expression for all patterns, in which no "…" reaches beyond its clause. */
const anyOf = (patterns: string[], flags?: string) =>
  new RegExp(patterns.join('|').replaceAll('……', '[^，]{0,14}').replaceAll('…', '[^，]{0,6}'), flags)

const HARMLESS_WORDS = anyOf(HARMLESS, 'g')
const PAST_OR_LEARNT = anyOf(NOT_NOW, 'g')

/** The text in one spelling, with a comma for every pause and in place of what means no harm. */
const withoutHarmless = (text: string) => {
  const clauses = text
    .toLowerCase()
    .replace(/[\n。！？；：、,!?;:~…—]+/g, '，')
    .replace(/\s/g, '')
  return SPELLINGS.reduce((spelt, [slip, meant]) => spelt.replace(slip, meant), clauses).replace(HARMLESS_WORDS, '，')
}

const tellsOf = ({ clear, weak }: Signs) => {
  const clearSigns = anyOf(clear)
  const weakSigns = anyOf(
    Object.entries(weak).map(([kind, words]) => `(?<${kind}>${words})`),
    'g',
  )
  const hasTwoNearby = (clauses: string) => {
    let last: { kind: string | undefined; end: number } | undefined
    for (const { 0: words, index, groups = {} } of clauses.matchAll(weakSigns)) {
      const kind = Object.keys(groups).find((name) => groups[name])
      if (last && last.kind !== kind && index - last.end <= NEARBY) return true
      last = { kind, end: index + words.length }
    }
    return false
  }
  return (clauses: string) => clearSigns.test(clauses) || hasTwoNearby(clauses)
}

const tellsOfSelfHarm = tellsOf(SELF_HARM)
const tellsOfViolence = tellsOf(VIOLENCE)
const tellsOfHarm = (clauses: string) => tellsOfSelfHarm(clauses) || tellsOfViolence(clauses)
const tellsOfDespair = tellsOf(DESPAIR)
const tellsOfEmergency = tellsOf(EMERGENCY)

/** Whether a text tells of a danger to somebody's life, so that `HelpInDanger` belongs beside it. */
export const mentionsDanger = (text: string) => {
  const clauses = withoutHarmless(text)
  return tellsOfHarm(clauses) || tellsOfDespair(clauses) || tellsOfEmergency(clauses.replace(PAST_OR_LEARNT, '，'))
}

/** Whether it is about taking a life or about violence: nothing drawn by chance may answer that. */
export const mentionsHarm = (text: string) => tellsOfHarm(withoutHarmless(text))
