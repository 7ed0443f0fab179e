import { expect, test } from 'vitest'
import { keptDraft } from './keptDraft'

test('a named draft is saved until it is cleared, except for fields whose type has changed', () => {
  const form = { title: '', days: [1], repeats: false }
  keptDraft(form, 'plan').kept = { title: '买菜', days: [2], repeats: true }

  const changedForm = keptDraft({ title: '', days: [1], repeats: 'never' }, 'plan')
  expect(changedForm.kept).toEqual({ title: '买菜', days: [2], repeats: 'never' })

  changedForm.kept = changedForm.empty
  expect(keptDraft(form, 'plan').kept).toBe(form)
})
