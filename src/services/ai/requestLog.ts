import { isNativeShell } from '@/platform/shell'
import { type AIModelConfig, withoutEndpointKeys } from './models'
import { type AIChatMessage, buildChatMessages, buildGeminiContents, geminiAddress } from './requests'

/** Requests and answers in the console, for developers. A key never gets there. */

const MASK = '********'

/** On when the page comes from this machine; the native shell serves its pages from the loopback host too. */
export const logsRequests = () => ['localhost', '127.0.0.1'].includes(globalThis.location?.hostname) && !isNativeShell()

/** The two places where a pasted text could end its quotes and run something else are made harmless. */
const quoteAddress = (address: string) =>
  `"${address.replace(/["$`\\!]/g, (character) => `%${character.charCodeAt(0).toString(16).toUpperCase()}`)}"`
const quoteBody = (body: object) => `'${JSON.stringify(body, null, 2).replaceAll("'", "'\\''")}'`

const writeCommand = (address: string, headers: string[], body: object) =>
  [`curl -X POST ${quoteAddress(address)}`, ...headers.map((header) => `-H "${header}"`), `-d ${quoteBody(body)}`].join(
    ' \\\n  ',
  )

export function logGeminiRequest(model: AIModelConfig, prompt: string, history?: AIChatMessage[]) {
  const body = { contents: buildGeminiContents(prompt, history) }
  console.log('🔍 Debug - Gemini API Request:')
  const address = `${withoutEndpointKeys(geminiAddress(model, 'generateContent'))}?key=${MASK}`
  console.log(writeCommand(address, ['Content-Type: application/json'], body))
  console.log('📋 Request Body:', body)
}

export function logChatRequest(model: AIModelConfig, prompt: string, history?: AIChatMessage[]) {
  const body = { model: model.deploymentName, messages: buildChatMessages(prompt, history), stream: false }
  const headers = ['Content-Type: application/json', `Authorization: Bearer ${MASK}`]
  console.log('🔍 Debug - OpenAI Compatible API Request:')
  console.log(writeCommand(withoutEndpointKeys(model.ServiceEndPoint ?? ''), headers, body))
  console.log('📋 Request Body:', body)
}
