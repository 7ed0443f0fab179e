import { FORTUNE_READING_TITLES, type GoodLuckSign } from '@/services/prompts/fortuneStick'

export const GOOD_LUCK_SIGNS: readonly GoodLuckSign[] = [
  { 卦: '乾', name: '元亨利贞', msg: '天行健，君子以自强不息。今日宜果敢，不畏挑战。', focus: '事业/成长' },
  { 卦: '坤', name: '厚德载物', msg: '地势坤，君子以厚德载物。今日宜包容，静心等待转机。', focus: '情绪/关系' },
  { 卦: '坎', name: '水润下', msg: '步履虽艰，唯心不乱。今日宜保持节奏，顺势而上。', focus: '耐心/守恒' },
  { 卦: '离', name: '明两作', msg: '光明显照，洞见本源。今日宜分享快乐，去温暖周围的人。', focus: '创造/能量' },
  { 卦: '震', name: '亨', msg: '惊雷之后是生机。今日宜突破平庸，尝试新的可能。', focus: '突破/改变' },
  { 卦: '巽', name: '随风', msg: '柔顺且坚韧。今日宜沟通，像轻风一样化解阻碍。', focus: '外交/智慧' },
  { 卦: '泰', name: '安泰', msg: '天地交感，万物通达。今日是大吉之日，凡事尽力必有回响。', focus: '全域/运势' },
  { 卦: '否', name: '不拔', msg: '闭塞之时，正是内省之机。今日宜静守，不盲目决策。', focus: '心态/内省' },
  { 卦: '同人', name: '于野', msg: '众人同心，其利断金。今日宜协作，去寻找志同道合的朋友。', focus: '社交/合力' },
  {
    卦: '谦',
    name: '地山谦',
    msg: '谦谦君子，卑以自牧。今日你的低调将为你带来意想不到的尊重。',
    focus: '修身/人际',
  },
  { 卦: '复', name: '见天地心', msg: '周而复始，生机暗动。今日旧疾或遗憾或有愈合转机。', focus: '愈合/新生' },
  {
    卦: '既济',
    name: '成功',
    msg: '事已初成，防微杜渐。今日是收纳丰饶的好时机，但也请保持警惕。',
    focus: '成就/平衡',
  },
]

export type FortuneReadingSection = { title: string; content: string }

/** "1. " and "二、", but neither "10分钟" nor "1.5小时". */
const LIST_MARK = String.raw`(?:[\d一二三][.、．)）:：,，](?!\d)\s*)?`
/** Markdown and brackets around a title, such as "## ", "**" and "【". */
const TITLE_MARKS = String.raw`[#*【\s]*`
/** Followed by punctuation, a space or the end of the line: "需要注意保暖" is no title. */
const TITLE = String.raw`(${FORTUNE_READING_TITLES.join('|')})(?=[\p{P}\p{S}\s]|$)`
/** Matches a line that begins with a title: the title, and the rest of the line. */
const TITLE_LINE = new RegExp(`^${TITLE_MARKS}${LIST_MARK}${TITLE_MARKS}${TITLE}(.*)$`, 'u')
/** Characters between a title and its text on the same line. */
const AFTER_TITLE = /^[\s】*#:：,，、.。—-]+/
/** Characters before the text of a line. A colon can be left over from the title on the line before. */
const BEFORE_TEXT = new RegExp(String.raw`^${LIST_MARK}(?:[:：]\s*)?`)

/** Splits a reading at its titles, dropping text before the first; without titles, returns one section. */
export function splitFortuneReading(text: string): FortuneReadingSection[] {
  if (!text.trim()) return []
  const linesByTitle = new Map<string, string[]>(FORTUNE_READING_TITLES.map((title) => [title, []]))
  let currentLines: string[] | undefined
  for (const untrimmed of text.split('\n')) {
    const line = untrimmed.trim()
    const [, title, rest = ''] = TITLE_LINE.exec(line) ?? []
    if (title) currentLines = linesByTitle.get(title)
    const passage = title ? rest.replace(AFTER_TITLE, '') : line
    const content = passage.replace(BEFORE_TEXT, '')
    if (content) currentLines?.push(content)
  }
  const sections = [...linesByTitle].flatMap(([title, lines]) =>
    lines.length > 0 ? [{ title, content: lines.join('\n') }] : [],
  )
  return sections.length > 0 ? sections : [{ title: '签文解读', content: text }]
}
