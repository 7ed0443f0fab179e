/**
 * Schemas for the JSON in AI answers. Models make small mistakes, so lists drop invalid entries, and schemas named
 * `…OrEmpty` or `…OrZero` also accept a missing or invalid value. Some stored records and imported files also use
 * these schemas.
 */

import {
  array,
  boolean,
  fallback,
  finite,
  type GenericSchema,
  nonEmpty,
  number,
  optional,
  pipe,
  safeParse,
  string,
  transform,
  trim,
  union,
  unknown,
} from 'valibot'
import { parseNumber } from '@/utils/numbers'

/** A required text, which may be empty. */
export const Text = pipe(string(), trim())

export const NonEmptyText = pipe(Text, nonEmpty())

/** Like `NonEmptyText`, but also accepts numbers, which models write now and then. */
export const LooseText = pipe(union([string(), number()]), transform(String), trim(), nonEmpty())
export const LooseTextOrEmpty = fallback(LooseText, '')

export const TextOrEmpty = fallback(Text, '')

/** A number, or a text with a number. */
export const Numeric = pipe(union([number(), pipe(string(), transform(parseNumber))]), number(), finite())

/** Degrees with or without their sign: 6, "6°", "6°40'". */
export const Degrees = union([
  Numeric,
  pipe(
    string(),
    transform((text) => /^\s*(\d+(?:\.\d+)?)\s*[°º度]\s*(?:(\d+)\s*['′’分]?)?\s*$/.exec(text)),
    transform((match) => (match ? Number(match[1]) + Number(match[2] ?? 0) / 60 : undefined)),
    number(),
  ),
])

/** A text, or a list of texts, which is joined; an empty text if it is missing or invalid. */
export const TextOrList = fallback(
  pipe(
    union([Text, array(string())]),
    transform((value) => (typeof value === 'string' ? value : value.join('、'))),
  ),
  '',
)

export const NumberOrZero = fallback(Numeric, 0)
export const Flag = fallback(boolean(), false)

/** A list without its invalid entries, shortened to `limit`. */
export const listOf = <T>(entry: GenericSchema<unknown, T>, limit?: number) =>
  pipe(
    array(unknown()),
    transform((entries) => {
      const results = entries.map((each) => safeParse(entry, each))
      return results.flatMap((result) => (result.success ? [result.output] : [])).slice(0, limit)
    }),
  )

/** Like `listOf`, but an empty list if the value is missing or not a list. */
export const listOrEmpty = <T>(entry: GenericSchema<unknown, T>) => fallback(listOf(entry), () => [])

/** The non-empty texts of a list; an empty list if the value is missing or not a list. */
export const texts = (limit?: number) => fallback(listOf(NonEmptyText, limit), () => [])

/** `undefined` instead of an empty or invalid text or list. */
export const unlessEmpty = <T extends string | unknown[]>(schema: GenericSchema<unknown, T>) =>
  optional(
    fallback(
      pipe(
        schema,
        transform((value) => (value.length > 0 ? value : undefined)),
      ),
      undefined,
    ),
  )
