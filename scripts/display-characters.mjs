// The characters that the application's own texts set in the display face.
import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'

const SOURCE = fileURLToPath(new URL('../src', import.meta.url))
export const THEME = join(SOURCE, 'ui/theme')

/** What is composed or computed: pillars, terms, festivals, lunar dates, hexagrams, fortunes, levels. */
const COMPUTED = `
  甲乙丙丁戊己庚辛壬癸子丑寅卯辰巳午未申酉戌亥木火土金水宜忌阴阳
  立春雨水惊蛰春分清明谷雨立夏小满芒种夏至小暑大暑立秋处暑白露秋分寒露霜降立冬小雪大雪冬至小寒大寒
  春节元宵龙抬头愚人端午七夕中元中秋重阳腊八小年除夕元旦劳动妇女儿童国庆情人节日植树教师圣诞平安夜青年建党军
  正二三四五六七八九十冬腊月初廿年闰零〇百千万
  乾坤屯蒙需讼师比小畜履泰否同人大有谦豫随蛊临观噬嗑贲剥复无妄大畜颐大过坎离咸恒遁大壮晋明夷家人睽蹇解损益夬姤
  萃升困井革鼎震艮渐归妹丰旅巽兑涣节中孚小过既济未济
  上大吉中平凶签卦爻弈食梦心星月日时辰刻岁分
  东西南北正偏
  顺应节律调整身心当日重在从容有序
  鼠牛虎兔龙蛇马羊猴鸡狗猪白羊金牛双子巨蟹狮处女天秤蝎射手摩羯水瓶鱼座
`
const LATIN = Array.from({ length: 95 }, (_, index) => String.fromCharCode(32 + index)).join('')
const MARKS = '，。、；：！？「」『』（）《》【】·—…～“”‘’％°→←−×'

/**
 * Titles and headings: `title="…"`, `heading: '…'`, titles chosen on the spot, refusals, and the words in elements that
 * name the face themselves.
 */
const TITLES = [
  /\b(?:title|heading|emblem)(?:=|:\s*)\{?["'`]([^"'`]+)/g,
  /\btitle=\{(.+)/g,
  /\balertDialog\(\s*["'`]([^"'`]+)/g,
  /font-display[^>]*>\s*([^<{]+)/g,
  /<h[1-3][^>]*>\s*([^<{]+)/g,
  // The headlines of solar terms and festivals.
  /\btheme\('([^']+)'/g,
]

/** Tables whose names are set in the display face. */
const NAMED = ['services/games/achievements.ts']
const NAMES = /\bname: '([^']+)'/g

const listSources = (folder) =>
  readdirSync(folder, { withFileTypes: true }).flatMap((entry) => {
    const path = join(folder, entry.name)
    if (entry.isDirectory()) return listSources(path)
    return /\.tsx?$/.test(entry.name) && !/\.test\./.test(entry.name) ? [path] : []
  })

export function collectDisplayCharacters() {
  const titles = listSources(SOURCE).flatMap((file) => {
    const text = readFileSync(file, 'utf8')
    return TITLES.flatMap((pattern) => [...text.matchAll(pattern)].map((match) => match[1]))
  })
  const names = NAMED.flatMap((file) =>
    [...readFileSync(join(SOURCE, file), 'utf8').matchAll(NAMES)].map((match) => match[1]),
  )
  const characters = new Set([...LATIN, ...MARKS, ...COMPUTED, ...titles.join(''), ...names.join('')])
  return [...characters]
    .filter((character) => character >= ' ')
    .sort()
    .join('')
}

/** What a title uses and the face lacks. */
export function findMissingCharacters() {
  const known = new Set(readFileSync(join(THEME, 'display.txt'), 'utf8'))
  return [...collectDisplayCharacters()].filter((character) => !known.has(character)).join('')
}
