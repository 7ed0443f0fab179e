import { hash31 } from '@/utils/random'
import { readSettings, writeSetting } from '../settings'
import {
  AI_CONFIG,
  type AIModelConfig,
  deleteCustomModel,
  findModel,
  getAvailableModels,
  getCustomModels,
  hasKey,
  saveCustomModel,
} from './models'
import { isRequestLogEnabled, logChatRequest, logGeminiRequest } from './requestLog'
import {
  type AIChatMessage,
  askChat,
  askGemini,
  embedWithGemini,
  MissingApiKeyError,
  postChat,
  streamChat,
  streamGemini,
} from './requests'

export const FALLBACK_DIMENSIONS = 128

/** Sends prompts to the selected AI model, and manages the models. */
export class AIService {
  private static instance?: AIService

  static getInstance() {
    AIService.instance ??= new AIService()
    return AIService.instance
  }

  get currentModelId(): string {
    return readSettings().selectedAIModelId
  }

  getCurrentModel = (): AIModelConfig => findModel(this.currentModelId)

  getCustomModels = getCustomModels
  saveCustomModel = saveCustomModel

  async removeCustomModel(id: string): Promise<boolean> {
    const isDeleted = await deleteCustomModel(id)
    if (isDeleted && this.currentModelId === id) this.setCurrentModel(AI_CONFIG.DEFAULT_MODEL_ID)
    return isDeleted
  }

  getAvailableModels = getAvailableModels

  setCurrentModel(id: string) {
    void writeSetting('selectedAIModelId', id)
  }

  /** Whether requests to the model use the Gemini API; all others use chat completions. */
  isGoogleSDK = (model: AIModelConfig) => model.id.toLowerCase().includes('gemini') && Boolean(model.MODEL_NAME)

  /** Rejects when `signal` aborts. Don't abort if only the screen closes: the answer is still saved. */
  async generateContent(prompt: string, history?: AIChatMessage[], signal?: AbortSignal): Promise<string> {
    const model = this.prepareRequest(prompt, history)
    const ask = this.isGoogleSDK(model) ? askGemini : askChat
    return this.logOutcome(model, '', ask(model, prompt, history, signal))
  }

  async generateContentStream(
    prompt: string,
    onChunk: (text: string) => void,
    history?: AIChatMessage[],
    signal?: AbortSignal,
  ): Promise<string> {
    const model = this.prepareRequest(prompt, history)
    const stream = this.isGoogleSDK(model) ? streamGemini : streamChat
    return this.logOutcome(model, ' Stream', stream(model, prompt, onChunk, history, signal))
  }

  /** An embedding by Gemini or, with other models and on errors, a local one of another length. */
  async getEmbedding(text: string): Promise<number[]> {
    const model = this.getCurrentModel()
    // A key that is part of the endpoint doesn't count, as Gemini requests don't send it.
    if (!this.isGoogleSDK(model) || !model.API_KEY) return this.fallbackEmbedding(text)
    try {
      return await embedWithGemini(model, text)
    } catch (error) {
      console.error('Gemini Embedding Error:', error)
      return this.fallbackEmbedding(text)
    }
  }

  /** Counts the words by their hash. Only Latin letters and digits: Chinese text gives all zeros. */
  fallbackEmbedding(text: string): number[] {
    const counts = new Array<number>(FALLBACK_DIMENSIONS).fill(0)
    const words = text.toLowerCase().split(/[^a-z0-9_]+/)
    for (const word of words.filter(({ length }) => length > 1)) {
      counts[Math.abs(hash31(word)) % FALLBACK_DIMENSIONS]! += 1
    }
    return counts
  }

  logCurlCommand(model: AIModelConfig, prompt: string, history?: AIChatMessage[]) {
    try {
      if (this.isGoogleSDK(model)) logGeminiRequest(model, prompt, history)
      else logChatRequest(model, prompt, history)
    } catch (error) {
      console.error('Error generating curl command:', error)
    }
  }

  /** Whether the model replies to a tiny request. */
  async testModel(model: AIModelConfig): Promise<boolean> {
    try {
      if (this.isGoogleSDK(model)) return (await askGemini(model, 'test')) !== ''
      if (!model.ServiceEndPoint) return false
      const messages = [{ role: 'user', content: 'hi' }]
      return (await postChat(model, { model: model.deploymentName, messages, max_tokens: 5 })).ok
    } catch (error) {
      console.error('Test Model Error:', error)
      return false
    }
  }

  /** Returns the current model; throws if its endpoint or API key is missing. In development, logs the request. */
  private prepareRequest(prompt: string, history?: AIChatMessage[]): AIModelConfig {
    const model = this.getCurrentModel()
    if (isRequestLogEnabled()) {
      console.log('🔧 Debug mode enabled - generating curl command')
      this.logCurlCommand(model, prompt, history)
    }
    if (!this.isGoogleSDK(model) && !model.ServiceEndPoint) throw new Error('Invalid model configuration')
    if (!hasKey(model)) throw new MissingApiKeyError(`请先在设置里填写 ${model.name} 的 API Key`)
    return model
  }

  /** Logs an error and, in development, the answer. */
  private async logOutcome(model: AIModelConfig, kind: '' | ' Stream', request: Promise<string>): Promise<string> {
    try {
      const answer = await request
      if (isRequestLogEnabled()) console.log(`🤖 AI${kind} Response:`, answer)
      return answer
    } catch (error) {
      console.error(`${this.isGoogleSDK(model) ? 'Gemini' : 'AI Service'}${kind} Error:`, error)
      throw error
    }
  }
}

export const aiService = AIService.getInstance()
