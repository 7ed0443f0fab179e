import { alertDialog } from '@/ui/notices'

/** For a change that is made at once, without a form that could say that it was refused. */
export async function makeChange(change: Promise<unknown>): Promise<boolean> {
  const kept = !!(await change)
  if (!kept) void alertDialog('没有保存成功，请再试一次')
  return kept
}
