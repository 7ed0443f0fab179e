import { Button } from '@/ui/buttons'
import { Modal } from '@/ui/Modal'
import { Chip } from '@/ui/measures'
import { confirmDialog } from '@/ui/notices'
import { WaitingLine } from '@/ui/states'
import { CATCH_COST, CATCH_ODDS } from './cricketRules'
import { type CricketLanguage, interpolate } from './cricketTexts'
import type { Catch } from './useCatch'
import { useCricket } from './useCricket'

const CLOSE_LABELS: Record<CricketLanguage, string> = { 'zh-CN': '关闭', en: 'Close' }

const SCAN_PRICE = { price: CATCH_COST }

/** Asked before the dialog closes: the user would lose the caught cricket, which has been paid for. */
const LEAVING_QUESTION: Record<CricketLanguage, Record<'title' | 'text' | 'cancel' | 'confirm', string>> = {
  'zh-CN': {
    title: '{name}还没有收编',
    text: '现在离开，它就跑掉了，信用点不会退回。',
    cancel: '留下来看看',
    confirm: '让它走',
  },
  en: {
    title: '{name} is not yours yet',
    text: 'If you leave now it runs off, and the credits stay spent.',
    cancel: 'Stay',
    confirm: 'Let it go',
  },
}

export function CatchDialog({ isCatching, news, close, startCatchScan, keep, release }: Catch) {
  const { game, texts } = useCricket()
  const cricket = news?.cricket
  const mayDismiss = () => {
    if (!cricket) return true
    const question = LEAVING_QUESTION[game.language]
    return confirmDialog({ ...question, title: interpolate(question.title, { name: cricket.name }), danger: true })
  }
  return (
    <Modal
      kind="dialog"
      title={texts.CATCH_CRICKET}
      closeLabel={CLOSE_LABELS[game.language]}
      onClose={close}
      mayDismiss={mayDismiss}
      footer={
        cricket ? (
          <>
            <Button onClick={() => release(cricket)}>{texts.CATCH_RELEASE}</Button>
            <Button kind="primary" onClick={() => keep(cricket)}>
              {texts.CATCH_KEEP}
            </Button>
          </>
        ) : (
          <Button kind="primary" busy={isCatching} disabled={news?.isLast} onClick={startCatchScan}>
            {isCatching ? texts.SCANNING_BTN : interpolate(texts.START_SCAN_BTN, SCAN_PRICE)}
          </Button>
        )
      }
    >
      <p className="text-soft">{texts.CATCH_DESC}</p>
      <p className="mt-1 text-faint text-label">{interpolate(texts.CATCH_PROB_HINT, CATCH_ODDS)}</p>
      <div className="grid min-h-36 place-content-center justify-items-center gap-3 text-center" aria-live="polite">
        {isCatching ? <WaitingLine text={texts.CATCHING} /> : <CatchMessage news={news} />}
      </div>
    </Modal>
  )
}

function CatchMessage({ news }: Pick<Catch, 'news'>) {
  const { texts } = useCricket()
  if (!news) {
    return (
      <p className="text-small text-soft">
        {texts.SCAN_READY}
        <br />
        {interpolate(texts.SCAN_COST, SCAN_PRICE)}
      </p>
    )
  }
  const { good, message, cricket } = news
  return (
    <>
      <p className={`font-display text-heading ${good ? 'text-jade' : 'text-cinnabar'}`}>{message}</p>
      {cricket && (
        <p className="flex flex-wrap justify-center gap-2">
          {cricket.level > 1 && <Chip tint="gold">{texts.CATCH_HIGH_TIER_TAG}</Chip>}
          {Object.values(cricket.equippedParts).some((part) => part) && (
            <Chip tint="gold">{texts.CATCH_AUGMENTED_TAG}</Chip>
          )}
        </p>
      )}
    </>
  )
}
