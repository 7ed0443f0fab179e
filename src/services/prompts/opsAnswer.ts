import { ask } from './answers'

/** How many characters of the terminal output the prompt contains. */
const EXCERPT_LENGTH = 2000

type OpsQuestion = { question: string; selectedText: string; output: string }

/** The prompt asks for a list of commands, as `extractCommands` finds them there. */
export const askForOpsAdvice = ({ question, selectedText, output }: OpsQuestion): Promise<string> =>
  ask({
    prompt: `你是专业的运维助手，回答必须简洁可执行。
根据上下文给出排查思路和可执行命令。
输出格式：
回答：<简短解释>
可执行命令：
- <命令1>
- <命令2>

${selectedText ? `选中内容：\n${selectedText}` : `终端输出摘录：\n${output.slice(-EXCERPT_LENGTH)}`}
用户提问：${question}`,
    label: 'SSH Assistant Error:',
  })
