/** Finds the commands to suggest in an answer of the operations assistant. The user decides which of them to send. */

const MOST_COMMANDS = 6

/**
 * Lists the lines of an answer that may be commands: those in code blocks, after a `$` prompt, and in lists.
 * `findSuggestedCommands` chooses from them.
 */
export function extractCommands(answer: string): string[] {
  const blocks = [...answer.matchAll(/```([\s\S]*?)```/g)].flatMap(([, block = '']) => block.split('\n'))
  const lines = answer.split('\n').map((line) => line.trim())
  const findAfter = (prefix: string) =>
    lines.filter((line) => line.startsWith(prefix)).map((line) => line.slice(prefix.length))
  // Answers also list links.
  const listItems = findAfter('- ').filter((line) => !line.includes('http'))
  const candidates = [...blocks, ...findAfter('$ '), ...listItems]
    .map((line) => line.trim())
    .filter((line) => line && !line.startsWith('#') && !line.startsWith('//'))
  return [...new Set(candidates)].slice(0, MOST_COMMANDS)
}

/** Control characters, invisible characters, and all spaces except the ordinary one. */
const INVISIBLE_CHARACTER = /[\p{C}\p{Zl}\p{Zp}\p{Default_Ignorable_Code_Point}\u2800]|(?! )\p{Zs}/u

const sourcesOf = (patterns: readonly RegExp[]) => patterns.map(({ source }) => source)

/** A Chinese text before a command, up to its colon: 查看磁盘：`df -h`. */
const EXPLANATION = sourcesOf([
  // Not a command that itself has Chinese text: echo 今天：`date`.
  /(?![^`]*echo )/,
  /(?=[^`]*[\p{Script=Han}：])/u,
  // May contain whole quotations, also in backticks.
  /(?:[^`'"#]|`[^`]*`|"[^"`]*")*?/,
  /[:：][\s*]*/,
]).join('')

/** A command in backticks, also after an explanation. 查看磁盘：`df -h`，看已用空间 has the command `df -h`. */
const QUOTED = new RegExp(`^(?:${EXPLANATION})?\`([^\`]*)\`.*$`, 'u')

/**
 * A Chinese or English sentence. Its command is the first text in backticks: `ls` in 使用 `ls` 查看文件, but none in
 * 检查磁盘空间.
 */
const SENTENCE = /^(?:\p{Script=Han}|[A-Z][a-z]+ )(?:[^`]*`([^`]*)`)?.*$/u

/**
 * Extracts the command from a line of an answer; `undefined` if it has none, or one with invisible characters. Removes
 * the prompt, and backticks and explanations around the command: a shell would run the output of one in backticks.
 */
export function readCommand(text: string): string | undefined {
  const withoutPrompt = text.replace(/^\$ /, '')
  const command = withoutPrompt.replace(QUOTED, '$1').replace(SENTENCE, '$1').trim()
  return command && !INVISIBLE_CHARACTER.test(command) ? command : undefined
}

const WARNING = new RegExp(
  sourcesOf([
    // 注意 at the beginning of a line, but not 注意到, which means "noticed".
    /^\P{L}*注意(?!到)/u,
    /(?:注意|警告|warning|caution)\**[:：]/,
    /危险|⚠|勿|慎|严禁|切[忌莫]|千万别/,
    /(?:绝对?|千万)不[能可]|不得[执运使]|不要|不建议|不可[恢逆]/,
    /(?:禁止|避免)[执运使]/,
    /(?:do not|don't|never) (?:run|use)/,
  ]).join('|'),
  'iu',
)
/** Ignores text in backticks: the name of a command or file may contain such a word. */
const mentionsWarning = (line: string) => WARNING.test(line.replace(/`[^`]+`/g, 'x'))

/** Commands that delete, overwrite or stop something. */
const HARMFUL = new RegExp(
  sourcesOf([
    /\b(?:rm|dd)\b|mkfs|wipe|shred|truncate|delete|remove|purge|prune|drop|flush|reset|--force/,
    /kill|stop|reboot|shutdown|poweroff/,
    // Writes to a file, except `/dev/null`.
    />\s*\/(?!dev\/null)/,
  ]).join('|'),
  'i',
)

/** A heading, or a line that ends in a colon. */
const ANNOUNCEMENT = /^(?:##|\*\*)|[:：][*\s]*$/
const ITEM = /^\s*[-$] /

/** The name of its language after the beginning of a code block, such as `bash`. */
const BLOCK_LANGUAGE = /```\w+(?=\n)/g

/** Surrounds each word with spaces, so that "top" is not found in "stop". */
const asWords = (text: string) => ` ${text} `.replace(/\W+/g, ' ')

/**
 * Leaves out the commands in a warning or in the section that it introduces. A warning often doesn't name its command,
 * so harmful ones are then left out, too. Without any warning, the user has probably asked for them.
 */
export function findSuggestedCommands(answer: string): string[] {
  const warnedLines = findWarnedLines(answer)
  const isSuggested = (command: string) => {
    if (warnedLines.some((line) => asWords(line).includes(asWords(command)))) return false
    return warnedLines.length === 0 || !HARMFUL.test(command)
  }
  const candidates = extractCommands(answer.replace(BLOCK_LANGUAGE, '```'))
  const commands = new Set(candidates.flatMap((text) => readCommand(text) ?? []))
  return [...commands].filter(isSuggested)
}

/** Returns the lines that contain a warning, and those in a section that a warning introduces. */
function findWarnedLines(answer: string): string[] {
  const warnedLines: string[] = []
  let isBelowWarning = false
  for (const line of answer.split('\n')) {
    const isWarning = mentionsWarning(line)
    const beginsSection = ANNOUNCEMENT.test(line) || (isWarning && !ITEM.test(line))
    if (beginsSection) isBelowWarning = isWarning
    if (isWarning || isBelowWarning) warnedLines.push(line)
  }
  return warnedLines
}
