/** Emotions and keywords found in the messages of the chat. */
export type TreeHollowMemory = { emotions: readonly string[]; keywords: readonly string[] }
type Message = { role: 'user' | 'assistant'; content: string }

/** In characters. */
const MAX_DIALOGUE_LENGTH = 6000

const quote = (text: string) => `"${text.replaceAll('"', '\\"').replaceAll('\n', ' ')}"`

/** `stylePrompt` contains `EMERGENCY_INSTRUCTIONS`. `history` begins with the oldest message. */
export function buildTreeHollowPrompt(
  stylePrompt: string,
  styleName: string,
  history: readonly Message[],
  { emotions, keywords }: TreeHollowMemory,
): string {
  const dialogue = selectNewestMessages(history)
  return `${stylePrompt}


# Context Information
context:
  history_rounds: ${dialogue.length}
  emotions: [${emotions.join(', ')}]
  keywords: [${keywords.join(', ')}]
  recent_dialogues:
${dialogue.map(({ role, content }) => `    - role: ${role}\n      text: ${quote(content)}\n`).join('')}

请基于以上上下文信息，用${styleName}的风格回复用户。如果用户提到了之前的相关信息，请在回复中自然地体现出你记得。回复控制在120字以内。`
}

/** The newest messages that together have at most `MAX_DIALOGUE_LENGTH` characters. */
function selectNewestMessages(history: readonly Message[]) {
  let length = 0
  const lastOmitted = history.findLastIndex(({ content }) => {
    length += content.length
    return length > MAX_DIALOGUE_LENGTH
  })
  return history.slice(lastOmitted + 1)
}
