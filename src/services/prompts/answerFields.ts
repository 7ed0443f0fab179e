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

/** Fields of the JSON that models answer. A careless entry of a list is dropped; it does not spoil the others. */

/** A text that must be there. */
export const Text = pipe(string(), trim())

/** A text that must say something. */
export const NonEmptyText = pipe(Text, nonEmpty())

/** The same, but models write numbers for texts now and then. */
export const GivenText = pipe(union([string(), number()]), transform(String), trim(), nonEmpty())
export const AnyText = fallback(GivenText, '')

/** A text that is empty when the answer lacks it. */
export const TextOrEmpty = fallback(Text, '')

/** A number, written as such or as a text. */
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

/** One text, also from a list. */
export const TextOrList = fallback(
  pipe(
    union([Text, array(string())]),
    transform((given) => (typeof given === 'string' ? given : given.join('、'))),
  ),
  '',
)

export const NumberOrZero = fallback(Numeric, 0)
export const Flag = fallback(boolean(), false)

/** The first entries of a list that the schema can read. */
export const listOf = <T>(entry: GenericSchema<unknown, T>, limit?: number) =>
  pipe(
    array(unknown()),
    transform((entries) => {
      const results = entries.map((each) => safeParse(entry, each))
      return results.flatMap((result) => (result.success ? [result.output] : [])).slice(0, limit)
    }),
  )

/** The entries that can be read; none when the answer has no list. */
export const readableList = <T>(entry: GenericSchema<unknown, T>) => fallback(listOf(entry), () => [])

/** The texts of a list; none when the answer has no list. */
export const texts = (limit?: number) => fallback(listOf(NonEmptyText, limit), () => [])

/** Leaves out a text or a list that is empty or unreadable. */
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
