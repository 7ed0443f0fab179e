import { normalizeSearchText, scoreTextMatch } from '../search/searchText'
import type { ChatAgent } from './chatRecords'

export type AgentMatch = {
  agent: ChatAgent
  score: number
  /** Words of the text that match the agent, at most four. */
  matched: string[]
}

const SEPARATORS = /[，,。.!?！？、/|\s]+/
const MAX_PIECES = 16
const MAX_PROMPT_PIECES = 24
const MAX_SHOWN_PIECES = 4
/** Points if any word matches the name, the description or a keyword. */
const MATCH_POINTS = 2
/** How much more a match in the name counts than one in another text. */
const NAME_WEIGHT = 4

/** The `n` agents that best match a text; an empty list if no word matches. */
export function rankAgentsForText(text: string, agents: readonly ChatAgent[], n = 3): AgentMatch[] {
  const pieces = splitText(normalizeSearchText(text), agents)
  return agents
    .map((agent) => scoreAgent(agent, pieces))
    .filter(({ score }) => score > 0)
    .sort((a, b) => b.score - a.score)
    .slice(0, n)
}

const normalizeKeywords = ({ keywords }: ChatAgent) => keywords.map(normalizeSearchText).filter(Boolean)

/** Chinese has no spaces to split at, so keywords of the agents in the text come first. */
function splitText(text: string, agents: readonly ChatAgent[]): string[] {
  const mentioned = agents.flatMap(normalizeKeywords).filter((keyword) => text.includes(keyword))
  const pieces = [...mentioned, ...text.split(SEPARATORS)].filter(({ length }) => length > 1)
  return [...new Set(pieces)].slice(0, MAX_PIECES)
}

function scoreAgent(agent: ChatAgent, pieces: readonly string[]): AgentMatch {
  const name = normalizeSearchText(agent.name)
  const description = normalizeSearchText(agent.description)
  const keywords = normalizeKeywords(agent)
  const prompt = normalizeSearchText(agent.systemPrompt).split(' ').slice(0, MAX_PROMPT_PIECES)
  const matched = pieces.filter((piece) => [name, description, ...keywords].some((field) => field.includes(piece)))
  let score = matched.length > 0 ? MATCH_POINTS : 0
  for (const piece of pieces) {
    score += scoreTextMatch(name, piece) * NAME_WEIGHT
    for (const field of [description, ...keywords, ...prompt]) score += scoreTextMatch(field, piece)
  }
  return { agent, score, matched: matched.slice(0, MAX_SHOWN_PIECES) }
}
