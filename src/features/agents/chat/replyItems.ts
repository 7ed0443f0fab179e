/** What the sections at the end of a reply offer to go on with. */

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
const MOST_ITEMS = 8
const MOST_CHARACTERS = 120

/** Models write section titles and items in bold now and then, and titles in brackets. */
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

/** Takes bullets, numbers, labels and ornaments from a line. */
export const cleanSuggestionLine = (line: string): string =>
  withoutBold(line)
    .replace(/^\s*[-*•]\s+/, '')
    .replace(/^\s*\d+[.)]\s+/, '')
    .replace(/^\s*(?:（可选问题）|可选问题)\s*[:：]/, '')
    .replace(/^\s*(?:（建议追问）|建议追问)\s*[:：]/, '')
    .trim()
    .replace(/\s*[-–—]{2,}\s*$/, '')
    .replace(/\s*\*{2,}\s*$/, '')
    .replace(/\s*={2,}\s*$/, '')
    .trim()

/** Of a long question with its preface only the question itself is asked. */
function shortenQuestion(text: string): string {
  const sentences = text.split(/[。！？!?]/).filter((sentence) => sentence.trim())
  const last = sentences.at(-1)?.trim() ?? ''
  return text.length > 30 && sentences.length > 1 && last.length >= 4 && last.length <= 25 ? `${last}？` : text
}

/** "要我…", for 你 or with what agents do; "要不要我先道歉？" is the person's. */
const OFFER =
  /(?:^|[\P{L}否你您还])(?:需要|要不要|要|想让)我[^他她]*(?:帮忙|[帮替为陪带给教][你您]|列[一个出]|讲[讲个解]|说说|推荐|介绍|解释|分析|整理)/u

/** A question that the agent asks, or advice in the form of one, is nothing that the person would say. */
const speaksAsAgent = (text: string) =>
  (/[你您]/.test(text) && !text.includes('我')) ||
  (/请问|能否|是否/.test(text) && text.length < 10) ||
  /我(?:来|再|能|可以)?[帮替为陪带][你您]/.test(text) ||
  OFFER.test(text) ||
  /建议你|应该|可以尝试|试试|记得/.test(text)

function readItem(line: string, kind: Kind): ReplyItem | undefined {
  const cleaned = cleanSuggestionLine(line)
  const text = kind === 'question' ? shortenQuestion(cleaned) : cleaned
  const isEmpty = !text || /^[-–—]+$/.test(text)
  if (isEmpty || text.length > MOST_CHARACTERS || (kind === 'question' && speaksAsAgent(text))) return undefined
  return { id: `${kind}:${text}`, kind, text }
}

type Section = { kind: Kind; heading: number; lines: { index: number; item?: ReplyItem }[] }

/** The sections of a reply with their lines. Blank lines end one only when no further bullet follows. */
function findSections(lines: readonly string[]): Section[] {
  const sections: Section[] = []
  let open: Section | undefined
  let isApart = false
  for (const [index, line] of lines.entries()) {
    const isBullet = BULLET.test(withoutBold(line))
    if (!line.trim()) {
      isApart = true
      continue
    }
    if (isReplySectionHeading(line)) {
      const kind = findSection(line)
      open = kind && { kind, heading: index, lines: [] }
      if (open) sections.push(open)
    } else if (isApart && !isBullet) open = undefined
    else {
      const isOffered = isBullet && (open?.lines.filter(({ item }) => item).length ?? 0) < MOST_ITEMS
      open?.lines.push({ index, item: isOffered ? readItem(line, open.kind) : undefined })
    }
    isApart = false
  }
  return sections
}

/** Without any section, the questions in the text itself serve. */
const findQuestions = (lines: readonly string[]) =>
  lines
    .map((line) => withoutBold(line).trim())
    .filter((line) => /[?？]$/.test(line) && line.length >= 6)
    .flatMap((line) => readItem(line, 'question') ?? [])

const takeFirst = (items: readonly ReplyItem[]) =>
  [...new Map(items.map((item) => [item.id, item])).values()].slice(0, MOST_ITEMS)

/**
 * The items of a reply, and the reply without the lines that stand whole among them. A section's heading goes with its
 * last line.
 */
export function readReply(text: string): { items: ReplyItem[]; body: string } {
  const lines = text.split(/\r?\n/)
  const sections = findSections(lines)
  const offered = sections.flatMap((section) => section.lines.flatMap(({ item }) => item ?? []))
  const items = takeFirst(offered.length > 0 ? offered : findQuestions(lines))
  const shown = new Set(items.map(({ id }) => id))

  const left = new Set(lines.keys())
  for (const section of sections) {
    for (const { index, item } of section.lines) {
      if (item && shown.has(item.id) && item.text === cleanSuggestionLine(lines[index]!)) left.delete(index)
    }
    if (!section.lines.some(({ index }) => left.has(index))) left.delete(section.heading)
  }
  if (left.size === lines.length) return { items, body: text }
  const body = lines.filter((_, index) => left.has(index)).join('\n')
  // The rule that parted the sections from the answer parts it from nothing now.
  return { items, body: body.replace(/(?:\n\s*(?:[-–—]{2,}|\*{2,}|={2,})?\s*)+$/, '').trim() }
}

/** The text for Markdown, which takes a title right below an item for a part of it. */
export const setTitlesApart = (text: string) =>
  text.replace(/\n(.*)/g, (line, title: string) => (SECTION_TITLE.test(readTitle(title)) ? `\n${line}` : line))

export const extractReplyItems = (text: string) => readReply(text).items
