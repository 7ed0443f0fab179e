import { expect, test } from 'vitest'
import { createDraft } from './useDraft'

test('a named draft is saved until it is cleared, except for fields whose type has changed', () => {
  const form = { title: '', days: [1], repeats: false }
  createDraft(form, 'plan').value = { title: '买菜', days: [2], repeats: true }

  const changedForm = createDraft({ title: '', days: [1], repeats: 'never' }, 'plan')
  expect(changedForm.value).toEqual({ title: '买菜', days: [2], repeats: 'never' })

  changedForm.value = changedForm.empty
  expect(createDraft(form, 'plan').value).toBe(form)
})
