import type { ReactNode } from 'react'
import { Button } from '@/ui/buttons'
import { ignoreSecondTap } from '@/ui/secondTap'

type StopButtonProps = { onStop: () => void; className?: string; children?: ReactNode }

/** Cancels an AI request. Ignores a second tap that was meant for the button it has replaced. */
export const StopButton = ({ onStop, className, children }: StopButtonProps) => (
  <Button kind="link" ref={ignoreSecondTapOn} className={className} onClick={onStop}>
    {children}
    停止
  </Button>
)

const ignoreSecondTapOn = (button: HTMLButtonElement | null) => {
  if (button) ignoreSecondTap(button)
}
