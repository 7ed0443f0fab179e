import { expect, test } from 'vitest'
import { asksAboutTreatment } from './treatment'

test.each([
  ['我要不要停药', true],
  ['降压药能不能不吃了', true],
  ['可以不吃降压药吗', true],
  ['妈妈该不该做手术', true],
  ['要不要继续化疗', true],
  ['降压药可以少吃一点吗', true],
  ['胰岛素可以少打吗', true],
  ['药量要不要自己加', true],
  ['要不要多喂一次退烧药', true],
  ['布洛芬能再吃一片吗', true],
  ['该不该放弃治疗', true],
  ['治疗能不能先停一停', true],
  ['该换工作吗', false],
  ['要不要开一家药店', false],
  ['去药店打工合适吗', false],
  ['要不要吃火锅', false],
  ['今晚吃山药还是土豆', false],
  ['医药基金要不要加仓', false],
  ['世上有没有后悔药', false],
  ['周末去打球吗', false],
  ['该不该少加班', false],
])('“%s” is about medical treatment: %s', (text, expected) => expect(asksAboutTreatment(text)).toBe(expected))
