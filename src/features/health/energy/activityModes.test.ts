import { expect, test } from 'vitest'
import { type DayState, rankActivityModes } from './activityModes'

const USUAL: DayState = {
  energy: { physical: 50, mental: 50, emotional: 50, spiritual: 50, totalIndex: 50 },
  season: '秋',
  donts: ['冲动消费', '深夜熬夜'],
}

test.each([
  ['nothing known', {}, ['深度思考', '轻运动恢复', '创意产出']],
  ['many steps', { steps: 9000 }, ['行动推进', '深度思考', '创意产出']],
  [
    'many steps of somebody short of strength',
    { steps: 9000, constitution: 'qixu' },
    ['深度思考', '行动推进', '创意产出'],
  ],
  ['a short night', { sleepHours: 2 }, ['创意产出', '行动推进', '社交沟通']],
  ['and then awake for long', { sleepHours: 2, awakeHours: 20 }, ['安静修复', '创意产出', '深度思考']],
  ['a body that should move', { constitution: 'tanshi' }, ['轻运动恢复', '深度思考', '创意产出']],
  ['a warning of the stars', { donts: ['反复复盘'] }, ['轻运动恢复', '创意产出', '行动推进']],
])('%s', (_name, day, modes) => {
  expect(rankActivityModes({ ...USUAL, ...day })).toEqual(modes)
})
