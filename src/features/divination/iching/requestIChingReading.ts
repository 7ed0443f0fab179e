import { askForText, standIn } from '@/services/prompts/answers'
import { buildIChingPrompt } from '@/services/prompts/hexagram'

const FAILED = standIn('抱歉，天机不可泄露（解析出错），请稍后再试。')

export const requestIChingReading = (method: '梅花易数' | '六爻占卜', guaInfo: string) =>
  askForText(
    { prompt: buildIChingPrompt({ method, guaInfo }), label: 'AI I Ching Error:' },
    { empty: '', failed: FAILED },
  )
