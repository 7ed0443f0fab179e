import { ArrowUp, Smile, Square } from 'lucide-react'
import {
  type ComponentProps,
  type KeyboardEvent,
  type ReactNode,
  useEffect,
  useEffectEvent,
  useId,
  useLayoutEffect,
  useRef,
  useState,
} from 'react'
import { Button, IconButton } from '@/ui/buttons'
import { isComposing } from '@/ui/composing'
import { useBack } from '@/ui/hooks/backStack'
import { ignoreSecondTap } from '@/ui/secondTap'
import './chat.css'

type ChatInputProps = Pick<
  ComponentProps<'textarea'>,
  'placeholder' | 'autoComplete' | 'autoCapitalize' | 'autoCorrect' | 'spellCheck'
> & {
  value: string
  onChange: (text: string) => void
  onSend: () => void
  canSend: boolean
  /** Cancels the running reply. If set, a stop button replaces the send button. */
  onStop?: () => void
  /** Emoji that the user can append to the text. */
  symbols?: readonly string[]
  /** A button before the field. */
  before?: ReactNode
  /** A small line below the field. */
  note?: string
  /** Shown above the field. */
  children?: ReactNode
}

/** The message field at the bottom of a chat. It grows with its text; Shift+Enter starts a new line. */
export function ChatInput(props: ChatInputProps) {
  const { value, onChange, onSend, canSend, onStop, symbols, before, note, children, ...field } = props
  const [choosesSymbol, setChoosesSymbol] = useState(false)
  const symbolPanelId = useId()
  const area = useRef<HTMLTextAreaElement>(null)
  // The field grows with its text, also in browsers without `field-sizing`.
  useLayoutEffect(() => {
    const { style } = area.current!
    if (CSS.supports('field-sizing: content')) return
    style.height = 'auto'
    style.height = `${area.current!.scrollHeight}px`
  })
  const onKeyDown = (event: KeyboardEvent) => {
    if (event.key !== 'Enter' || event.shiftKey || isComposing(event)) return
    event.preventDefault()
    if (canSend) onSend()
  }
  const send = () => {
    // The stop button appears under the finger, and must not receive the second tap of a double tap.
    ignoreSecondTap()
    onSend()
  }
  const addSymbol = (symbol: string) => {
    onChange(value + symbol)
    setChoosesSymbol(false)
    area.current?.focus()
  }
  return (
    <footer className="compose" data-choosing={choosesSymbol || undefined}>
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
            aria-controls={symbolPanelId}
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
        <SymbolPanel
          id={symbolPanelId}
          symbols={symbols}
          onChoose={addSymbol}
          onClose={() => setChoosesSymbol(false)}
        />
      )}
      {note && <p className="mt-0.5 text-center text-faint text-micro">{note}</p>}
    </footer>
  )
}

type SymbolPanelProps = {
  id: string
  symbols: readonly string[]
  onChoose: (symbol: string) => void
  onClose: () => void
}

function SymbolPanel({ id, symbols, onChoose, onClose }: SymbolPanelProps) {
  useBack(true, onClose)
  const close = useEffectEvent(onClose)
  useEffect(() => {
    // Not on `pointerdown`: the field would move before the tap ends, and "发送" miss it.
    const onPress = ({ target }: MouseEvent) => {
      // The button that opened the panel closes it in its own `onClick`.
      const isOnPanelOrButton = target instanceof Element && target.closest(`[id="${id}"], [aria-controls="${id}"]`)
      if (!isOnPanelOrButton) close()
    }
    addEventListener('click', onPress)
    return () => removeEventListener('click', onPress)
  }, [id])
  return (
    <div id={id} className="symbols">
      {symbols.map((symbol) => (
        <button key={symbol} type="button" aria-label={symbol} onClick={() => onChoose(symbol)}>
          {symbol}
        </button>
      ))}
    </div>
  )
}
