import {
  array,
  type BaseIssue,
  type BaseSchema,
  boolean,
  fallback,
  finite,
  nonEmpty,
  number,
  pipe,
  string,
  transform,
  trim,
  union,
} from 'valibot'

/**
 * Fields of the records that an AI answers with. It writes numbers as texts and texts as numbers now and then, and
 * leaves out what is empty; only what a record can't do without is `given…`.
 */
const textOrNumber = union([string(), number()])

export const givenText = pipe(textOrNumber, transform(String), trim(), nonEmpty())
export const givenNumber = pipe(givenText, transform(Number), finite())

export const text = fallback(givenText, '')
export const flag = fallback(boolean(), false)
export const count = fallback(givenNumber, 0)

export const listOf = <T>(item: BaseSchema<unknown, T, BaseIssue<unknown>>) => fallback(array(item), () => [])
export const texts = listOf(text)
