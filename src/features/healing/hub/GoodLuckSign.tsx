import { ImageDown, ScrollText, Sparkles } from 'lucide-react'
import { useState } from 'react'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { generateFortuneReading, type GoodLuckSign as Sign } from '@/services/prompts/fortuneStick'
import { reportBadgeAction } from '@/services/windowEvents'
import { Button, IconButton } from '@/ui/buttons'
import { FeatureCard } from '@/ui/FeatureCard'
import { ModalLayer } from '@/ui/Modal'
import { Chip } from '@/ui/measures'
import { alertDialog } from '@/ui/notices'
import { Sky } from '@/ui/Sky'
import { createId } from '@/utils/ids'
import { pickAtRandom } from '@/utils/random'
import { FortuneInsight } from './FortuneInsight'
import { exportFortuneWallpaper } from './fortuneWallpaper'
import { GOOD_LUCK_SIGNS } from './goodLuckSigns'

type Draw = { id: string; sign: Sign }

/** Draws a random sign and opens it over the page. Its AI reading stays available until the next draw. */
export function GoodLuckSign() {
  const [draw, setDraw] = useState<Draw>()
  const [isOpen, setIsOpen] = useState(false)
  const [isReadingOpen, setIsReadingOpen] = useState(false)
  const reading = useAiAnswer({
    id: `fortune_reading:${draw?.id ?? ''}`,
    ask: async () => draw && generateFortuneReading(draw.sign),
    asked: isReadingOpen,
  })
  const drawGoodLuckSign = () => {
    const sign = pickAtRandom(GOOD_LUCK_SIGNS)
    setDraw({ id: createId(), sign })
    setIsOpen(true)
    reportBadgeAction('draw_good_luck_sign')
  }
  return (
    <div>
      <FeatureCard
        title="抽个好运签"
        description="新年纳福 · 红运上签"
        icon={Sparkles}
        gradient="fate"
        onClick={drawGoodLuckSign}
      />
      {draw && isOpen && (
        <SignCard sign={draw.sign} onClose={() => setIsOpen(false)} onRead={() => setIsReadingOpen(true)} />
      )}
      {draw && isReadingOpen && (
        <FortuneInsight sign={draw.sign} reading={reading} onClose={() => setIsReadingOpen(false)} />
      )}
    </div>
  )
}

/** Splits after punctuation, so that lines break only between clauses. */
const CLAUSE_END = /(?<=[，。](?!"))/

type SignCardProps = { sign: Sign; onClose: () => void; onRead: () => void }

function SignCard({ sign, onClose, onRead }: SignCardProps) {
  const saveWallpaper = () =>
    exportFortuneWallpaper(sign).catch((error: unknown) => {
      console.error('The wallpaper could not be saved:', error)
      void alertDialog('壁纸没有保存成功', '请检查手机的剩余空间，然后再试一次。')
    })
  return (
    <ModalLayer label={`好运签：${sign.卦} · ${sign.name}`} onDismiss={onClose}>
      <div className="modal-page isolate flex h-dvh w-full flex-col overflow-y-auto transition-[transform,opacity] duration-move ease-out-soft starting:scale-80 starting:opacity-0 starting:[transform:perspective(1000px)_rotateY(180deg)]">
        <Sky />
        <div className="flex items-center">
          <p className="flex-1 text-faint text-label">Healing Fortune</p>
          <IconButton icon={ImageDown} label="分享为壁纸" title="分享为壁纸" onClick={saveWallpaper} />
          <IconButton icon={ScrollText} label="解签" title="解签" className="at-edge" onClick={onRead} />
        </div>
        <div className="grid flex-1 content-center justify-items-center py-10 text-center">
          <p className="font-display text-day text-gold leading-none">{sign.卦}</p>
          <h2 className="mt-6 font-display font-semibold text-title">{sign.name}</h2>
          <p className="verse mt-8 text-balance">
            {`"${sign.msg}"`.split(CLAUSE_END).map((clause) => (
              <span key={clause} className="inline-block">
                {clause}
              </span>
            ))}
          </p>
          <p className="mt-8">
            <Chip line>{sign.focus}</Chip>
          </p>
        </div>
        <Button kind="primary" className="w-full flex-none" onClick={onClose}>
          收起福报
        </Button>
      </div>
    </ModalLayer>
  )
}
