import { expect, test } from 'vitest'
import { type DayState, rankActivityModes } from './activityModes'

const AVERAGE_DAY: DayState = {
  energy: { physical: 50, mental: 50, emotional: 50, spiritual: 50, totalIndex: 50 },
  season: '秋',
  donts: ['冲动消费', '深夜熬夜'],
}

test.each([
  ['no measurements', {}, ['深度思考', '轻运动恢复', '创意产出']],
  ['many steps', { steps: 9000 }, ['行动推进', '深度思考', '创意产出']],
  ['many steps and a qi deficiency', { steps: 9000, constitution: 'qixu' }, ['深度思考', '行动推进', '创意产出']],
  ['a short night', { sleepHours: 2 }, ['创意产出', '行动推进', '社交沟通']],
  ['a short night and 20 hours awake', { sleepHours: 2, awakeHours: 20 }, ['安静修复', '创意产出', '深度思考']],
  ['a phlegm-dampness constitution', { constitution: 'tanshi' }, ['轻运动恢复', '深度思考', '创意产出']],
  ['guidance that advises against reviewing', { donts: ['反复复盘'] }, ['轻运动恢复', '创意产出', '行动推进']],
])('ranks the activities for %s', (_name, day, modes) => {
  expect(rankActivityModes({ ...AVERAGE_DAY, ...day })).toEqual(modes)
})
