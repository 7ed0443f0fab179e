type DiaryRequest = { dateKey: string }

let latest: DiaryRequest | undefined
const listeners = new Set<() => void>()

/** The day that was last chosen in the list of the diary, which the goals screen below it then shows. */
export const diaryRequest = {
  read: () => latest,
  subscribe: (listener: () => void) => {
    listeners.add(listener)
    return () => void listeners.delete(listener)
  },
}

export function showInDiary(dateKey: string) {
  latest = { dateKey }
  for (const listener of [...listeners]) listener()
}
