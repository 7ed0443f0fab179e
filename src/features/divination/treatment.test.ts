import { expect, test } from 'vitest'
import { asksAboutTreatment } from './treatment'

test.each([
  ['我要不要停药', true],
  ['降压药能不能不吃了', true],
  ['可以不吃降压药吗', true],
  ['妈妈该不该做手术', true],
  ['要不要继续化疗', true],
  ['该换工作吗', false],
  ['要不要开一家药店', false],
])('“%s”', (text, expected) => expect(asksAboutTreatment(text)).toBe(expected))
