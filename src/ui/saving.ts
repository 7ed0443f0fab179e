import { alertDialog } from './notices'

const NOT_SAVED = '没有保存成功'
const TRY_AGAIN = '请再试一次。'
/** For a form that still shows what the user entered. */
export const INPUT_STAYS = '填写的内容还在这里，可以再试一次。'
/** For an import or a deletion. */
export const DATA_UNCHANGED = '原来的内容没有变动，可以再试一次。'

/**
 * Alerts the user if saving fails, that is, if `saving` resolves to a falsy value such as `false`, `null` or 0.
 * Resolves to the same value.
 */
export async function alertIfNotSaved<T>(saving: Promise<T>, details = TRY_AGAIN): Promise<T> {
  const saved = await saving
  if (!saved) void alertDialog(NOT_SAVED, details)
  return saved
}

/** The message of `alertIfNotSaved` as a text, for sheets, imports and chats that show their errors in place. */
export const describeNotSaved = (details = TRY_AGAIN) => `${NOT_SAVED}。${details}`
