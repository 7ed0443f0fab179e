import { expect, test } from 'vitest'
import { splitChineseName } from './chineseName'
import { computeFiveGrids, scoreFiveGrids } from './fiveGrids'
import { getSurnameStrokes } from './strokes'

test.each([
  ['林', '林', ''],
  ['林知远', '林', '知远'],
  ['张李晓雯', '张李', '晓雯'],
  ['欧阳修', '欧阳', '修'],
  ['司马相如', '司马', '相如'],
  ['阿·布·达', '阿', '布达'],
  ['阿•布', '阿', '布'],
  ['𠮷田', '𠮷', '田'],
  ['', '', ''],
])('%s is split into %s and %s', (name, surname, givenName) => {
  expect(splitChineseName(name)).toEqual({ surname, givenName })
})

test.each([
  // surname, given name, [tian, ren, di, wai, zong], total, level
  [[7], [4, 6], [8, 11, 10, 7, 17], 95, '优秀'],
  // 30 has no entry in the table of meanings
  [[10], [10, 10], [11, 20, 20, 11, 30], 75, '一般'],
  [[4, 6], [8], [11, 18, 8, 1, 18], 100, '优秀'],
  // a name without a given name has an earth grid of 0
  [[8], [], [9, 8, 0, 1, 8], 80, '良好'],
])('scores names with %j and %j strokes', (surname, givenName, [tian, ren, di, wai, zong], totalScore, scoreLevel) => {
  const grids = computeFiveGrids(surname, givenName)
  expect(grids).toEqual({ tian, ren, di, wai, zong })
  expect(scoreFiveGrids(grids)).toEqual({ totalScore, scoreLevel })
})

test.each([
  ['张', 11, 'a surname with its own count'],
  ['远', 7, 'the simplified form'],
  ['一', 1, 'the first character of the table'],
  ['龥', 26, 'the last character of the table'],
  ['𠮷', 0, 'outside the table'],
  ['a', 0, 'not Chinese'],
])('%s has %i strokes: %s', (character, strokes) => {
  expect(getSurnameStrokes(character)).toBe(strokes)
})
