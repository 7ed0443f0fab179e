import { string } from 'valibot'
import { AiPanel } from '@/blocks/ai/AiPanel'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { cachedAnswer } from '@/services/cachedValue'
import { withoutSamplePerson } from '@/services/profile/samplePerson'
import type { MentalAgeResult, UserProfile } from '@/services/profile/userProfile'
import { generateMentalAgeAnalysis } from '@/services/prompts/psychology'
import { Button } from '@/ui/buttons'
import { Modal } from '@/ui/Modal'
import { HOUR_MS } from '@/utils/days'

type MentalAgeAnalysisProps = { profile: UserProfile; result: MentalAgeResult; onClose: () => void }

const CACHE_KEY = 'solvane_mental_age_analysis_cache_v1'

/** An AI analysis of the result and the user's chakras. Cached for an hour while both stay the same. */
export function MentalAgeAnalysis({ profile, result, onClose }: MentalAgeAnalysisProps) {
  const person = withoutSamplePerson(profile)
  const { nickname, age, chakraStatus } = person
  const signature = JSON.stringify([nickname, age, chakraStatus, result.age, result.scores])
  const reading = useAiAnswer<string>({
    id: `mental_age|${signature}`,
    asked: true,
    ask: () => generateMentalAgeAnalysis(person, result),
    ...cachedAnswer(CACHE_KEY, string(), { signature }, HOUR_MS),
  })
  return (
    <Modal title="身心能量深度解析" onClose={onClose} footer={<Button onClick={onClose}>收下这份指引</Button>}>
      <AiPanel
        // The dialog already has a title.
        title=""
        subtitle="AI Psychological & Chakra Analysis"
        // There is no local text, so the waiting line stays until the answer begins to arrive.
        reading={{ ...reading, showsText: false }}
        local=""
        waiting="正在调取身心档案，结合脉轮能量中..."
        fallback="AI 解析出错了，请稍后再试。"
      />
    </Modal>
  )
}
