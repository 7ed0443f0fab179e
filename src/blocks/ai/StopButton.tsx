import type { ReactNode } from 'react'
import { Button } from '@/ui/buttons'
import { ignoreSecondTap } from '@/ui/secondTap'

type StopButtonProps = { onStop: () => void; className?: string; children?: ReactNode }

/** Ends a question. Where it takes the place of the button that asked, the rest of a double tap passes it by. */
export const StopButton = ({ onStop, className, children }: StopButtonProps) => (
  <Button kind="link" ref={passSecondTap} className={className} onClick={onStop}>
    {children}
    停止
  </Button>
)

const passSecondTap = (button: HTMLButtonElement | null) => {
  if (button) ignoreSecondTap(button)
}
