import { ArrowUp, Smile, Square } from 'lucide-react'
import {
  type ComponentProps,
  type KeyboardEvent,
  type ReactNode,
  useEffect,
  useEffectEvent,
  useRef,
  useState,
} from 'react'
import { Button, IconButton } from '@/ui/buttons'
import { isComposing } from '@/ui/composing'
import { useBack } from '@/ui/hooks/backStack'
import { ignoreSecondTap } from '@/ui/secondTap'
import './chat.css'

type WritingLineProps = Pick<
  ComponentProps<'textarea'>,
  'placeholder' | 'autoComplete' | 'autoCapitalize' | 'autoCorrect' | 'spellCheck'
> & {
  value: string
  onChange: (text: string) => void
  /** Enter asks for it too, whether or not the button can be tapped. */
  onSend: () => void
  canSend: boolean
  /** Ends the reply that arrives; while it is given, its button takes the place of the other. */
  onStop?: () => void
  /** Emoji that can be put at the end of the text. */
  symbols?: readonly string[]
  /** A button before the field. */
  before?: ReactNode
  /** A small line at the very end. */
  note?: string
  /** What stands above the line. */
  children?: ReactNode
}

/** Where the person writes, at the foot of a talk. It grows with its text; Shift and Enter begin a new line. */
export function ChatInput(props: WritingLineProps) {
  const { value, onChange, onSend, canSend, onStop, symbols, before, note, children, ...field } = props
  const [choosesSymbol, setChoosesSymbol] = useState(false)
  const area = useRef<HTMLTextAreaElement>(null)
  const onKeyDown = (event: KeyboardEvent) => {
    if (event.key !== 'Enter' || event.shiftKey || isComposing(event)) return
    event.preventDefault()
    onSend()
  }
  const send = () => {
    // The button that ends the reply comes to lie under the finger.
    ignoreSecondTap()
    onSend()
  }
  const addSymbol = (symbol: string) => {
    onChange(value + symbol)
    setChoosesSymbol(false)
    area.current?.focus()
  }
  return (
    <footer className="compose">
      {children}
      <div className="flex items-end">
        {before}
        <textarea
          ref={area}
          rows={1}
          aria-label="输入"
          value={value}
          onChange={(event) => onChange(event.target.value)}
          onKeyDown={onKeyDown}
          {...field}
        />
        {symbols && (
          <IconButton
            icon={Smile}
            label="表情"
            aria-expanded={choosesSymbol}
            onClick={() => setChoosesSymbol(!choosesSymbol)}
          />
        )}
        {onStop ? (
          <Button small icon={Square} className="ml-1" onClick={onStop}>
            停止
          </Button>
        ) : (
          <button type="button" className="send" aria-label="发送" disabled={!canSend} onClick={send}>
            <ArrowUp />
          </button>
        )}
      </div>
      {symbols && choosesSymbol && (
        <SymbolPanel symbols={symbols} onChoose={addSymbol} onClose={() => setChoosesSymbol(false)} />
      )}
      {note && <p className="mt-0.5 text-center text-faint text-micro">{note}</p>}
    </footer>
  )
}

type SymbolPanelProps = { symbols: readonly string[]; onChoose: (symbol: string) => void; onClose: () => void }

function SymbolPanel({ symbols, onChoose, onClose }: SymbolPanelProps) {
  const panel = useRef<HTMLDivElement>(null)
  useBack(true, onClose)
  const close = useEffectEvent(onClose)
  useEffect(() => {
    // The button that opened it closes it by itself.
    const onPress = ({ target }: PointerEvent) => {
      const isInside =
        target instanceof Element && (panel.current?.contains(target) || target.closest('[aria-expanded]'))
      if (!isInside) close()
    }
    addEventListener('pointerdown', onPress)
    return () => removeEventListener('pointerdown', onPress)
  }, [])
  return (
    <div ref={panel} className="symbols">
      {symbols.map((symbol) => (
        <button key={symbol} type="button" aria-label={symbol} onClick={() => onChoose(symbol)}>
          {symbol}
        </button>
      ))}
    </div>
  )
}
