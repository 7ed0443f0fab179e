import { string } from 'valibot'
import { storedValue } from '@/platform/storedValue'
import { offerUndo } from '@/ui/deletion'

/** The draft of the next message, which survives a restart. */
export const unsentWords = storedValue('tree_hollow_unsent_v1', string(), () => '')

export const OPENINGS = ['最近有点焦虑', '想聊聊感情', '工作压力好大', '开心的事想分享']

/** Replaces the draft with a suggested opening; offers undo if the user had typed something. */
export function chooseOpening(opening: string) {
  const previous = unsentWords.read()
  void unsentWords.write(opening)
  const wasTyped = previous.trim() && !OPENINGS.includes(previous)
  if (wasTyped) offerUndo('已换掉刚才写的话', () => void unsentWords.write(previous))
}
