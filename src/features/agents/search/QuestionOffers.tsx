import { MoveUpRight } from 'lucide-react'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { withoutSamplePerson } from '@/services/profile/samplePerson'
import type { UserProfile } from '@/services/profile/userProfile'
import { searchSuggestionService } from '@/services/search/searchSuggestions'
import { SectionHead } from '@/ui/PageFrame'
import { Row, Rows, RowText } from '@/ui/rows'

/** Questions that suit the person and the hour; the fixed ones until the AI has written some. */
export function useSuggestedQuestions(profile: UserProfile): string[] {
  const person = withoutSamplePerson(profile)
  const { answer } = useAiAnswer({
    id: 'search_suggestions',
    ask: () => searchSuggestionService.generateSuggestions(person),
    read: () => searchSuggestionService.getCachedSuggestions(),
    auto: true,
  })
  return answer?.length ? answer : searchSuggestionService.getDefaultSuggestions(person)
}

type QuestionOffersProps = { suggested: readonly string[]; recent: readonly string[]; onAsk: (text: string) => void }

/** What shows before a question is typed. */
export const QuestionOffers = ({ suggested, recent, onAsk }: QuestionOffersProps) => (
  <div className="mb-section grid gap-8">
    <Questions title="常见问题" questions={suggested} onAsk={onAsk} />
    {recent.length > 0 && <Questions title="最近提问" questions={recent} onAsk={onAsk} />}
  </div>
)

type QuestionsProps = { title: string; questions: readonly string[]; onAsk: (text: string) => void }

const Questions = ({ title, questions, onAsk }: QuestionsProps) => (
  <section className="min-w-0">
    <SectionHead title={title} />
    <Rows>
      {questions.map((text) => (
        <Row as="button" key={text} className="min-h-touch flex-nowrap text-small" onClick={() => onAsk(text)}>
          <RowText>
            <span className="line-clamp-3 wrap-anywhere">{text}</span>
          </RowText>
          <MoveUpRight size={16} className="text-faint" />
        </Row>
      ))}
    </Rows>
  </section>
)
