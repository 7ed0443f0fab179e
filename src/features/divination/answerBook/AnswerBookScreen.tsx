import { useState } from 'react'
import type { UserProfile } from '@/services/profile/userProfile'
import { Tabs } from '@/ui/fields'
import { createDraft } from '@/ui/hooks/useDraft'
import { useToday } from '@/ui/hooks/useToday'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { noonOf, parseDateKey } from '@/utils/days'
import { ANSWER_BOOK_TABS, AnswerBookHeader } from './AnswerBookHeader'
import { BookTab } from './BookTab'
import { getDayElements } from './dayElements'
import { EmotionTab } from './EmotionTab'
import { createDefaultEmotionInput, type EmotionEnergyInput } from './emotionEnergy'
import { type ColorChoice, MoodTab } from './MoodTab'

/** The input of the emotion tab, saved until it has been interpreted. */
const emotionDraft = createDraft(createDefaultEmotionInput(), 'emotion_energy')

type AnswerBookScreenProps = {
  profile: UserProfile
  useAIInterpretation?: boolean
  /** The id of a tab. An unknown one, such as `soul` from the search, opens the first tab. */
  initialTab?: string
  onBack: () => void
}

/** Three ways to explore a mood: choose a colour, draw a sentence from a book, or set five sliders. */
export function AnswerBookScreen({
  profile: { nickname },
  useAIInterpretation = true,
  initialTab,
  onBack,
}: AnswerBookScreenProps) {
  const [tab, setTab] = useState(ANSWER_BOOK_TABS.find(({ id }) => id === initialTab)?.id ?? 'mood')
  const [choice, setChoice] = useState<ColorChoice>()
  // Not `useDraft`, whose edits continue the saved draft: after a reading, that is empty, but the input is still shown.
  const [emotion, setEmotion] = useState(emotionDraft.value)
  const today = useToday()
  const day = getDayElements(noonOf(parseDateKey(today)!))
  const changeEmotion = (input: EmotionEnergyInput) => {
    emotionDraft.value = input
    setEmotion(input)
  }
  const shared = { nickname, useAIInterpretation }
  return (
    <PageFrame title="心情实验室" onBack={onBack}>
      <AnswerBookHeader tab={tab} day={day} colorName={choice?.color.name} emotion={emotion} />
      <div className="mt-4">
        <Tabs label="心情实验室" value={tab} tabs={ANSWER_BOOK_TABS} onChange={setTab} />
      </div>
      <div hidden={tab !== 'mood'}>
        <MoodTab {...shared} choice={choice} onChoose={setChoice} />
      </div>
      <div hidden={tab !== 'book'}>
        <BookTab {...shared} />
      </div>
      <div hidden={tab !== 'emotion_energy'}>
        <EmotionTab
          {...shared}
          input={emotion}
          onChange={(change) => changeEmotion({ ...emotion, ...change })}
          onReset={() => changeEmotion(emotionDraft.empty)}
          onRead={(input) => {
            // Clears the saved draft, but not the fields. If the user has changed them during the request, the draft is
            // newer, and stays, too.
            if (emotionDraft.value === input) emotionDraft.value = emotionDraft.empty
          }}
        />
      </div>
      <footer className="mt-section">
        <SectionHead title="关于心情探索" />
        <p className="text-small text-soft">
          心情像一条“无声的情绪线索”。当它与当日五行节奏一起看，你会更容易把感受翻译成行动：该生长就生长，该收敛就收敛。
        </p>
      </footer>
    </PageFrame>
  )
}
