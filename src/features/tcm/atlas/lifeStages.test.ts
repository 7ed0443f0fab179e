import { expect, test } from 'vitest'
import { getLifeMilestones, getLifeStage } from './lifeStages'

test.each([
  [-1, '成长与学习阶段'],
  [17.9, '成长与学习阶段'],
  [19, '探索与建立阶段'],
  [44.5, '稳定与发展阶段'],
  [125, '智慧与传承阶段'],
])('the stage at the age of %s is %s', (age, title) => {
  expect(getLifeStage(age).title).toBe(title)
})

test.each([
  [19, [18]],
  [20, []],
  [21, [22]],
  [80, [80]],
])('the current milestones at the age of %s are %j', (age, current) => {
  const milestones = getLifeMilestones(age)
  expect(milestones.filter(({ isCurrent }) => isCurrent).map((milestone) => milestone.age)).toEqual(current)
})
