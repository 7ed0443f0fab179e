/** Finds the tasks, suggestions and follow-up questions in the sections at the end of a reply. */

export type ReplyItem = { id: string; kind: 'question' | 'task' | 'suggestion'; text: string }
type Kind = ReplyItem['kind']

const SECTIONS: readonly { kind: Kind; words: readonly string[] }[] = [
  { kind: 'suggestion', words: ['具体建议', '建议方案', '核心建议'] },
  { kind: 'task', words: ['可执行任务', '任务清单', '行动清单'] },
  {
    kind: 'question',
    words: ['猜你想问', '可选问题', '建议追问', '你还可以问', '你可以问', '下一步', '下一步可以'],
  },
]
const SECTION_TITLE = new RegExp(`^(?:${SECTIONS.flatMap(({ words }) => words).join('|')})\\s*[:：]?$`)
const HEADING = /^#{1,6}\s/
const BULLET = /^(?:[-*•]\s|\d+[.)]\s)/
const BLANK_OR_SEPARATOR = /^(?:[-–—]{2,}|\*{2,}|={2,})?$/
const MAX_ITEMS = 8
const MAX_ITEM_CHARACTERS = 120

/** Models sometimes write section titles and items in bold, and titles in brackets. */
const withoutBold = (line: string) => line.replaceAll('**', '')
const readTitle = (line: string) =>
  withoutBold(line)
    .replace(/[【】]/g, '')
    .trim()

export function isReplySectionHeading(line: string): boolean {
  const title = readTitle(line)
  return HEADING.test(title) || SECTION_TITLE.test(title)
}

const findSection = (heading: string): Kind | undefined =>
  SECTIONS.find(({ words }) => words.some((word) => heading.includes(word)))?.kind

/** Removes bullets, numbers, labels and trailing dashes from a line. */
export const cleanSuggestionLine = (line: string): string =>
  withoutBold(line)
    .replace(/^\s*[-*•]\s+/, '')
    .replace(/^\s*\d+[.)]\s+/, '')
    .replace(/^\s*(?:（可选问题）|可选问题)\s*[:：]/, '')
    .replace(/^\s*(?:（建议追问）|建议追问)\s*[:：]/, '')
    .trim()
    .replace(/\s*[-–—]{2,}\s*$/, '')
    .replace(/\s*={2,}\s*$/, '')
    .trim()

// Lengths in characters.
/** A longer question may begin with an introduction. */
const LONG_QUESTION = 30
/** A last sentence of this length is clear without the introduction. */
const MIN_LAST_SENTENCE = 4
const MAX_LAST_SENTENCE = 25
/** A shorter question such as "是否有用？" is too vague. */
const SHORT_QUESTION = 10
/** Shorter lines of the text are not offered as questions. */
const MIN_QUESTION = 6

/** Returns only the last sentence of a long question, without its introduction. */
function shortenQuestion(text: string): string {
  const sentences = text.split(/[。！？!?]/).filter((sentence) => sentence.trim())
  const last = sentences.at(-1)?.trim() ?? ''
  const hasIntroduction = text.length > LONG_QUESTION && sentences.length > 1
  const canStandAlone = last.length >= MIN_LAST_SENTENCE && last.length <= MAX_LAST_SENTENCE
  return hasIntroduction && canStandAlone ? `${last}？` : text
}

/**
 * Offers by the agent, such as "要我帮你列一张清单吗？", but not questions by the user, such as "要不要我先道歉？". An offer begins
 * the text, or follows punctuation or one of 否你您还, as in "是否需要我…" and "您还想让我…". After other characters, such as in
 * "他需要我…", the user is speaking.
 */
const OFFER =
  /(?:^|[\P{L}否你您还])(?:需要|要不要|要|想让)我[^他她]*(?:帮忙|[帮替为陪带给教][你您]|列[一个出]|讲[讲个解]|说说|推荐|介绍|解释|分析|整理)/u

/** Whether a suggested question is not one for the user to ask: the agent's own question or offer, vague, or advice. */
function isUnsuitable(text: string): boolean {
  const asksUser = /[你您]/.test(text) && !text.includes('我')
  const isTooVague = /请问|能否|是否/.test(text) && text.length < SHORT_QUESTION
  const offersHelp = /我(?:来|再|能|可以)?[帮替为陪带][你您]/.test(text) || OFFER.test(text)
  const isAdvice = /建议你|应该|可以尝试|试试|记得/.test(text)
  return asksUser || isTooVague || offersHelp || isAdvice
}

function readItem(line: string, kind: Kind): ReplyItem | undefined {
  const cleaned = cleanSuggestionLine(line)
  const text = kind === 'question' ? shortenQuestion(cleaned) : cleaned
  const isEmpty = !text || /^[-–—]+$/.test(text)
  if (isEmpty || text.length > MAX_ITEM_CHARACTERS) return undefined
  if (kind === 'question' && isUnsuitable(text)) return undefined
  return { id: `${kind}:${text}`, kind, text }
}

/** `heading` is the index of its line. */
type Section = { kind: Kind; heading: number; lines: { index: number; item?: ReplyItem }[] }

/** The sections of a reply with their lines. A blank line ends a section only if no bullet follows. */
function findSections(lines: readonly string[]): Section[] {
  const sections: Section[] = []
  let section: Section | undefined
  let isAfterBlankLine = false
  for (const [index, line] of lines.entries()) {
    const isBullet = BULLET.test(withoutBold(line))
    if (!line.trim()) {
      isAfterBlankLine = true
      continue
    }
    if (isReplySectionHeading(line)) {
      const kind = findSection(line)
      section = kind && { kind, heading: index, lines: [] }
      if (section) sections.push(section)
    } else if (isAfterBlankLine && !isBullet) {
      section = undefined
    } else if (section) {
      const itemCount = section.lines.filter(({ item }) => item).length
      const item = isBullet && itemCount < MAX_ITEMS ? readItem(line, section.kind) : undefined
      section.lines.push({ index, item })
    }
    isAfterBlankLine = false
  }
  return sections
}

/** For replies without items in sections: the lines of the text that are questions. */
const findQuestions = (lines: readonly string[]) =>
  lines
    .map((line) => withoutBold(line).trim())
    .filter((line) => /[?？]$/.test(line) && line.length >= MIN_QUESTION)
    .flatMap((line) => readItem(line, 'question') ?? [])

/** The first items, without duplicates. */
const limitItems = (items: readonly ReplyItem[]) =>
  [...new Map(items.map((item) => [item.id, item])).values()].slice(0, MAX_ITEMS)

/**
 * The items of a reply, and its text without the lines that are shown as items. The heading of a section that is then
 * empty is removed, too.
 */
export function readReply(text: string): { items: ReplyItem[]; body: string } {
  const lines = text.split(/\r?\n/)
  const sections = findSections(lines)
  const sectionItems = sections.flatMap((section) => section.lines.flatMap(({ item }) => item ?? []))
  const items = limitItems(sectionItems.length > 0 ? sectionItems : findQuestions(lines))
  const shownIds = new Set(items.map(({ id }) => id))

  /** The indexes of the lines that are not shown as items. */
  const remaining = new Set(lines.keys())
  for (const section of sections) {
    for (const { index, item } of section.lines) {
      if (item && shownIds.has(item.id) && item.text === cleanSuggestionLine(lines[index]!)) remaining.delete(index)
    }
    if (!section.lines.some(({ index }) => remaining.has(index))) remaining.delete(section.heading)
  }
  if (remaining.size === lines.length) return { items, body: text }
  const bodyLines = lines.filter((_, index) => remaining.has(index))
  // Also removes the line, such as ---, that separated the sections from the text.
  while (bodyLines.length > 1 && BLANK_OR_SEPARATOR.test(bodyLines.at(-1)!.trim())) bodyLines.pop()
  return { items, body: bodyLines.join('\n').trim() }
}

/** Inserts a blank line before section titles: Markdown would otherwise add them to the list item above. */
export const separateTitles = (text: string) =>
  text.replace(/\n(.*)/g, (line, title: string) => (SECTION_TITLE.test(readTitle(title)) ? `\n${line}` : line))

export const extractReplyItems = (text: string) => readReply(text).items
