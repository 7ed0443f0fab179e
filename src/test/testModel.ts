import { AI_CONFIG, findModel, saveBuiltInModel } from '@/services/ai/models'
import { writeSetting } from '@/services/settings'

const setKey = (API_KEY: string) => void saveBuiltInModel({ ...findModel(AI_CONFIG.DEFAULT_MODEL_ID), API_KEY })

/**
 * Makes screens ask the AI. Mock its answers with `vi.spyOn(aiService, …)`: `generateContentStream` for text, and
 * `generateContent` for JSON.
 */
export function installTestModel() {
  setKey('key')
  void writeSetting('useAIInterpretation', true)
}

/** For tests without a model: unlike stored values, the key remains until the last test of a file. */
export const removeTestModel = () => setKey('')
