import { LibraryBig } from 'lucide-react'
import { useState } from 'react'
import { mentionsHarm } from '@/blocks/chat/danger'
import { SampleDataNotice } from '@/blocks/profile/SampleDataNotice'
import { hasSampleBirth, withoutSamplePerson } from '@/services/profile/samplePerson'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import { openOverlay } from '@/services/windowEvents'
import { IconButton } from '@/ui/buttons'
import { ChoiceGroup, TextArea } from '@/ui/fields'
import { createDraft, useDraft } from '@/ui/hooks/useDraft'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { createId } from '@/utils/ids'
import { CastButton, HarmfulQuestionNotice } from '../CastButton'
import { QuestionSafetyNotice } from '../QuestionSafetyNotice'
import { TAROT_DECK } from './catalogue'
import { type DrawnCard, drawSpread, TAROT_SPREADS, type TarotSpreadId } from './deck'
import { MoonEnergySection } from './MoonEnergySection'
import { DealtCards, EmptySlots } from './SpreadCards'
import { SpreadReading } from './SpreadReading'
import { useMoonOfDay } from './useMoonOfDay'

const SPREAD_OPTIONS = Object.values(TAROT_SPREADS).map(({ id, name, description }) => ({
  value: id,
  label: (
    <span className="w-full py-2.5 text-left">
      <span className="block text-body text-paper">{name}</span>
      <span className="block text-faint text-label">{description}</span>
    </span>
  ),
}))

/** The typed question, saved until all cards have been turned over. */
const questionDraft = createDraft({ question: '' }, 'tarot')

type Deal = { id: string; cards: readonly DrawnCard[]; faceUp: readonly boolean[] }

type TarotReadingScreenProps = { profile: UserProfile; onUpdateProfile: UpdateProfile; onBack: () => void }

/** Deals cards face down. The user turns them over one by one; the reading follows the last one. */
export function TarotReadingScreen({ profile, onUpdateProfile, onBack }: TarotReadingScreenProps) {
  const person = withoutSamplePerson(profile)
  const moon = useMoonOfDay()
  const { draft, edit } = useDraft(questionDraft)
  const [spreadId, setSpreadId] = useState<TarotSpreadId>('three')
  const [deal, setDeal] = useState<Deal>()
  const areAllFaceUp = deal?.faceUp.every(Boolean)

  /** Removes the dealt cards, even if the same spread is tapped again. */
  const chooseSpread = (id: TarotSpreadId) => {
    setSpreadId(id)
    setDeal(undefined)
  }
  const startTarotDraw = () => {
    const cards = drawSpread(TAROT_DECK, spreadId)
    setDeal({ id: createId(), cards, faceUp: cards.map(() => false) })
  }
  const flipTarotCard = (deal: Deal, turned: number) => {
    const faceUp = deal.faceUp.map((isUp, index) => isUp || index === turned)
    setDeal({ ...deal, faceUp })
    // Clears the saved draft, but not the field.
    if (faceUp.every(Boolean)) questionDraft.value = questionDraft.empty
  }
  return (
    <PageFrame
      title="神秘塔罗"
      subtitle="每日抽卡 · 聆听命运的指引"
      onBack={onBack}
      actions={<IconButton icon={LibraryBig} label="塔罗大全" onClick={() => openOverlay('tarot_compendium')} />}
    >
      <SampleDataNotice profile={profile} onUpdateProfile={onUpdateProfile} subject="塔罗解读" />
      {!hasSampleBirth(profile) && profile.birthday && (
        <p className="nums border-line border-b py-3 text-faint text-label">
          全局配置: {[profile.birthday, profile.zodiac].filter(Boolean).join(' · ')}
        </p>
      )}
      <section className="mt-8">
        <SectionHead title="选择牌阵" />
        <ChoiceGroup
          label="选择牌阵"
          value={spreadId}
          options={SPREAD_OPTIONS}
          onChange={chooseSpread}
          className="grid-cols-1"
        />
      </section>
      <div className="mt-8">
        <TextArea
          label="你的问题（可选）"
          showLabel
          rows={3}
          placeholder="例如：我该如何推进这段关系？/ 我换工作是否合适？"
          value={draft.question}
          onChange={(question) => edit({ question })}
        />
        <QuestionSafetyNotice always text={draft.question} className="mt-3" />
      </div>
      {deal ? (
        <>
          <HarmfulQuestionNotice question={draft.question} className="mt-section" />
          <div key={deal.id} hidden={mentionsHarm(draft.question)} className="mt-section">
            <DealtCards {...deal} onTurn={(index) => flipTarotCard(deal, index)} />
            {areAllFaceUp && (
              <SpreadReading
                dealId={deal.id}
                spreadId={spreadId}
                cards={deal.cards}
                question={draft.question}
                person={person}
                moon={moon}
                onRedraw={startTarotDraw}
              />
            )}
          </div>
        </>
      ) : (
        <div className="mt-section text-center">
          <EmptySlots positions={TAROT_SPREADS[spreadId].positions} />
          <CastButton kind="primary" className="mt-8" question={draft.question} onClick={startTarotDraw}>
            开始{TAROT_SPREADS[spreadId].name}
          </CastButton>
          <p className="mt-3 text-faint text-label">深呼吸，放松身心，点击开始聆听命运</p>
        </div>
      )}
      <MoonEnergySection
        moon={moon}
        person={person}
        spreadId={spreadId}
        openCards={areAllFaceUp ? deal?.cards : undefined}
      />
    </PageFrame>
  )
}
