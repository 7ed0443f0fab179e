import { AI_CONFIG, findModel, saveBuiltInModel } from '@/services/ai/models'
import { writeSetting } from '@/services/settings'

const setApiKey = (key: string) => void saveBuiltInModel({ ...findModel(AI_CONFIG.DEFAULT_MODEL_ID), API_KEY: key })

/**
 * Sets an API key and switches on AI interpretation, so that screens send requests. Mock the answers with
 * `vi.spyOn(aiService, …)`: `generateContentStream` for text, and `generateContent` for JSON.
 */
export function installTestModel() {
  setApiKey('key')
  void writeSetting('useAIInterpretation', true)
}

/** For tests without a model: unlike stored values, the key is not deleted between the tests of a file. */
export const removeTestModel = () => setApiKey('')
