import { expect, test } from 'vitest'
import { parseEnergyTip } from './lifeEnergy'

test('parses an AI tip from JSON or plain text, but not from incomplete JSON', () => {
  const label = '早点睡'
  const record = { tip: '今日宜静', suggestions: [{ icon: '🌙', label }, { icon: '🌙' }], attentions: null }
  const read = { tip: '今日宜静', suggestions: [{ icon: '🌙', label }], attentions: [] }
  expect(parseEnergyTip(`\`\`\`json\n${JSON.stringify(record)}\n\`\`\``)).toEqual(read)
  expect(parseEnergyTip(`${'静'.repeat(99)}🌙早睡`)).toEqual({ tip: `${'静'.repeat(99)}🌙` })
  expect(parseEnergyTip('{"tip":"今日')).toBeNull()
})
