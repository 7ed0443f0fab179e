import { Bookmark, BookmarkCheck, Compass, Footprints, type LucideIcon, RefreshCw, TriangleAlert } from 'lucide-react'
import { AiFailure } from '@/blocks/ai/AiFailure'
import type { AiAnswer } from '@/blocks/ai/useAiAnswer'
import { describeFailure } from '@/services/failures'
import { savedAnswers, savedContent } from '@/services/knowledge/savedContent'
import type { GoodLuckSign } from '@/services/prompts/fortuneStick'
import { Button } from '@/ui/buttons'
import { ContentRenderer } from '@/ui/ContentRenderer'
import { useStored } from '@/ui/hooks/useStored'
import { Modal } from '@/ui/Modal'
import { alertDialog } from '@/ui/notices'
import { alertIfNotSaved, DATA_UNCHANGED } from '@/ui/saving'
import { WaitingLine } from '@/ui/states'
import { splitFortuneReading } from './goodLuckSigns'

const FORTUNE_FAVOURITE_TAG = '好运签'
const SECTION_ICONS: Readonly<Record<string, LucideIcon>> = { 需要注意: TriangleAlert, 可执行建议: Footprints }

type FortuneInsightProps = { sign: GoodLuckSign; reading: AiAnswer<string>; onClose: () => void }

/** The reading of the sign in three sections, which the user can add to the favourites. */
export function FortuneInsight({ sign, reading, onClose }: FortuneInsightProps) {
  const isWaiting = reading.status === 'waiting'
  const text = reading.answer ?? reading.standIn ?? ''
  const sections = splitFortuneReading(isWaiting ? reading.arriving : text)
  return (
    <Modal
      title="AI 解签"
      onClose={onClose}
      footer={
        <>
          <Button icon={RefreshCw} busy={isWaiting} onClick={reading.ask}>
            重新解签
          </Button>
          <FavouriteButton sign={sign} text={isWaiting ? '' : text} />
        </>
      }
    >
      <p className="text-faint text-micro">Fortune Insight</p>
      <p className="mt-3 font-display font-semibold text-heading">
        {sign.卦} · {sign.name}
      </p>
      <p className="mt-1 text-small text-soft">{sign.msg}</p>
      <div ref={reading.spokenText} className="mt-6 grid min-h-60 content-start gap-5" aria-busy={isWaiting}>
        {reading.status === 'failed' && <AiFailure failure={reading.failure} />}
        {isWaiting && sections.length === 0 && <WaitingLine text="正在感知卦象脉络..." />}
        {!isWaiting && sections.length === 0 && (
          <p className="text-small text-soft">点击下方「重新解签」获取深度解析</p>
        )}
        {sections.map(({ title, content }) => (
          <Section key={title} title={title} content={content} />
        ))}
      </div>
    </Modal>
  )
}

function Section({ title, content }: { title: string; content: string }) {
  const Icon = SECTION_ICONS[title] ?? Compass
  return (
    <section>
      <h3 className="flex items-center gap-2 font-display font-semibold text-heading">
        <Icon size={18} className="text-soft" />
        {title}
      </h3>
      <div className="ai-text mt-1">
        <ContentRenderer content={content} format="markdown" lineBreaks />
      </div>
    </section>
  )
}

function FavouriteButton({ sign, text }: { sign: GoodLuckSign; text: string }) {
  const query = `解签：${sign.卦}·${sign.name}`
  const favourite = useStored(savedAnswers).find((answer) => answer.query === query && answer.content === text)
  const toggleFortuneFavourite = async () => {
    if (favourite) {
      await alertIfNotSaved(savedContent.remove(favourite.id), DATA_UNCHANGED)
      return
    }
    try {
      await alertIfNotSaved(savedContent.add(query, text, [FORTUNE_FAVOURITE_TAG, sign.focus]))
    } catch (error) {
      console.error('Failed to toggle fortune favorite', error)
      void alertDialog(describeFailure(error))
    }
  }
  return (
    <Button
      icon={favourite ? BookmarkCheck : Bookmark}
      aria-pressed={favourite !== undefined}
      disabled={!text}
      onClick={toggleFortuneFavourite}
    >
      {favourite ? '已收藏' : '收藏'}
    </Button>
  )
}
