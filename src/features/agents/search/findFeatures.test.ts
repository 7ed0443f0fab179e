import { expect, test } from 'vitest'
import { findFeatures, scoreSearchEntry } from './findFeatures'

const find = (query: string) => findFeatures(query).map((entry) => [entry.label, scoreSearchEntry(entry, query)])

// 80 points for the beginning of a name, 60 for its middle, 55 for an equal keyword, and 6 for a part of a feature.
// Several words that are all in the name: 20 points, and 10 for each word.
test.each([
  ['专注', [['专注时钟', 135]]],
  ['心情 日历', [['心情记录日历', 46]]],
  [
    '心情',
    [
      ['心情记录日历', 141],
      ['心情颜色解读', 141],
      ['心情日记', 135],
      ['记录今日心情', 121],
      ['生成 AI 月度心情总结', 121],
      ['彩虹心情', 115],
      ['答案之书', 61],
      ['心灵沟通', 61],
      ['花见愈', 55],
    ],
  ],
  [' TODO ', [['待办事项', 55]]],
  ['xyz', []],
  ['　', []],
])('"%s" finds the matching features, best first', (query, found) => {
  expect(find(query)).toEqual(found)
})

test.each([
  ['血压', '血压记录'],
  ['血糖', '血糖记录'],
  ['步数', '运动记录'],
  ['咖啡', '茶饮健康'],
  ['数独', '数独挑战'],
  ['目标', '目标'],
  ['知识库', '知识库'],
  ['备份', '数据中心'],
  ['塔罗', '塔罗抽卡'],
  ['测试', '心理测试'],
  ['测试模型', '可靠性测试'],
  ['失眠', '冥想空间'],
  ['睡不着', '冥想空间'],
  ['大姨妈', '经期助手'],
  ['发烧', '身体指标'],
  ['体温', '身体指标'],
  ['中风', '慢病防治'],
  ['抑郁', '心灵树洞'],
  ['36宫养生', '三十六宫'],
  ['心情实验室', '彩虹心情'],
  ['冬季养生', '时令膳食'],
  ['我想下象棋', '象棋对战'],
  ['怎么做冥想', '冥想疗愈'],
])('the first result for %s is %s', (query, label) => {
  expect(findFeatures(query)[0]?.label).toBe(label)
})

test('lists a page that is in both indexes once, with its name from the first', () => {
  expect(find('阅读')).toEqual([['文档阅读', 115]])
})

test('returns at most twelve results', () => {
  expect(findFeatures('a')).toHaveLength(12)
})
