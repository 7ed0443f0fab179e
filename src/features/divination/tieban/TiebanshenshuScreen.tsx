import { History } from 'lucide-react'
import { useState } from 'react'
import { SampleDataNotice } from '@/blocks/profile/SampleDataNotice'
import { flushText, removeText } from '@/platform/keyValueStore'
import type { BirthInput } from '@/services/profile/birthInput'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import { IconButton } from '@/ui/buttons'
import { useBack } from '@/ui/hooks/backStack'
import { confirmDialog, toast } from '@/ui/notices'
import { PageFrame } from '@/ui/PageFrame'
import { ignoreSecondTap } from '@/ui/secondTap'
import { wait } from '@/utils/wait'
import { BirthForm } from './BirthForm'
import { Calculation, TIEBAN_STEPS } from './Calculation'
import { TiebanHistory } from './TiebanHistory'
import { TiebanResults } from './TiebanResults'
import { addTiebanReading, getBirthInput, type TiebanReading, tiebanHistory } from './tiebanReadings'

const STEP_MS = 800
const RESULT_DELAY_MS = 500

type View =
  | { name: 'input' }
  /** `step` is the index of the running step; `run` distinguishes this calculation from a later one. */
  | { name: 'calculating'; run: symbol; step: number }
  | { name: 'result'; reading: TiebanReading }

type TiebanshenshuScreenProps = { profile: UserProfile; onUpdateProfile: UpdateProfile; onBack: () => void }

/** Picks ten clauses from a fixed table by the time of birth. */
export function TiebanshenshuScreen({ profile, onUpdateProfile, onBack }: TiebanshenshuScreenProps) {
  const [view, setView] = useState<View>({ name: 'input' })
  const [showsHistory, setShowsHistory] = useState(false)
  const { input, setInput } = useBirthInput(profile)
  useBack(showsHistory, () => setShowsHistory(false))

  /** If the user leaves the view meanwhile, the reading is still saved in the history, but not shown. */
  async function runTiebanCalculation() {
    const run = Symbol()
    const showNext = (next: View) =>
      setView((current) => (current.name === 'calculating' && current.run === run ? next : current))
    setView({ name: 'calculating', run, step: 0 })
    for (const step of TIEBAN_STEPS.keys()) {
      await wait(STEP_MS)
      showNext({ name: 'calculating', run, step: step + 1 })
    }
    const reading = addTiebanReading(input)
    await wait(RESULT_DELAY_MS)
    showNext({ name: 'result', reading })
  }

  return (
    <PageFrame
      title="铁板神数"
      subtitle="Tieban Shenshu"
      onBack={onBack}
      actions={
        <IconButton
          icon={History}
          label="演算历史"
          aria-pressed={showsHistory}
          className={showsHistory ? 'text-gold' : ''}
          onClick={() => setShowsHistory(!showsHistory)}
        />
      }
    >
      {showsHistory ? (
        <TiebanHistory
          onClear={clearHistory}
          onClose={() => setShowsHistory(false)}
          onOpen={(reading) => {
            setInput(reading.bazi)
            setView({ name: 'result', reading })
            setShowsHistory(false)
          }}
        />
      ) : (
        <>
          {view.name === 'input' && (
            <>
              <SampleDataNotice profile={profile} onUpdateProfile={onUpdateProfile} subject="命运条文" />
              <BirthForm input={input} onChange={setInput} onStart={runTiebanCalculation} />
            </>
          )}
          {view.name === 'calculating' && <Calculation step={view.step} />}
          {view.name === 'result' && (
            <TiebanResults
              key={view.reading.id}
              reading={view.reading}
              onReset={() => {
                ignoreSecondTap()
                setView({ name: 'input' })
              }}
              onShowHistory={() => {
                // The reading was saved when it was calculated, but without a message.
                void toastIfSaved(view.reading)
                setShowsHistory(true)
              }}
            />
          )}
        </>
      )}
    </PageFrame>
  )
}

/** Starts with the birth in the profile, and is reset when that changes. */
function useBirthInput(profile: UserProfile) {
  const profileInput = getBirthInput(profile)
  const birth = JSON.stringify(profileInput)
  const [edited, setEdited] = useState({ birth, input: profileInput })
  return {
    input: edited.birth === birth ? edited.input : profileInput,
    setInput: (input: BirthInput) => setEdited({ birth, input }),
  }
}

/** Shows a toast if the reading was saved. If saving failed, the application has already reported it. */
async function toastIfSaved({ id }: TiebanReading) {
  const isInHistory = tiebanHistory.read().some((reading) => reading.id === id)
  if (isInHistory && (await flushText(tiebanHistory.key))) toast('结果已保存到历史记录')
}

async function clearHistory() {
  const isSure = await confirmDialog({
    title: '确定要清除所有历史记录吗？',
    confirm: '清除',
    cancel: '保留',
    danger: true,
  })
  if (isSure) void removeText(tiebanHistory.key)
}
