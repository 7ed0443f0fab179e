/** Logs AI requests as curl commands for developers, without the API keys. */

import { isNativeShell } from '@/platform/shell'
import { type AIModelConfig, withoutEndpointKeys } from './models'
import { type AIChatMessage, buildChatMessages, buildGeminiContents, geminiAddress } from './requests'

const MASK = '********'

/** Only in development. The native shell also serves its pages from localhost. */
export const isRequestLogEnabled = () =>
  ['localhost', '127.0.0.1'].includes(globalThis.location?.hostname) && !isNativeShell()

/** Both functions escape their text, so that a pasted command can't run anything else in the shell. */
const quoteAddress = (address: string) =>
  `"${address.replace(/["$`\\!]/g, (character) => `%${character.charCodeAt(0).toString(16).toUpperCase()}`)}"`
const quoteBody = (body: object) => `'${JSON.stringify(body, null, 2).replaceAll("'", "'\\''")}'`

const buildCommand = (address: string, headers: string[], body: object) =>
  [`curl -X POST ${quoteAddress(address)}`, ...headers.map((header) => `-H "${header}"`), `-d ${quoteBody(body)}`].join(
    ' \\\n  ',
  )

export function logGeminiRequest(model: AIModelConfig, prompt: string, history?: AIChatMessage[]) {
  const body = { contents: buildGeminiContents(prompt, history) }
  console.log('🔍 Debug - Gemini API Request:')
  // The API also accepts the key as a parameter; the application itself sends it in a header.
  const address = `${withoutEndpointKeys(geminiAddress(model, 'generateContent'))}?key=${MASK}`
  console.log(buildCommand(address, ['Content-Type: application/json'], body))
  console.log('📋 Request Body:', body)
}

export function logChatRequest(model: AIModelConfig, prompt: string, history?: AIChatMessage[]) {
  const body = { model: model.deploymentName, messages: buildChatMessages(prompt, history), stream: false }
  const headers = ['Content-Type: application/json', `Authorization: Bearer ${MASK}`]
  console.log('🔍 Debug - OpenAI Compatible API Request:')
  console.log(buildCommand(withoutEndpointKeys(model.ServiceEndPoint ?? ''), headers, body))
  console.log('📋 Request Body:', body)
}
