import { ChevronLeft } from 'lucide-react'
import { type ReactNode, useLayoutEffect } from 'react'
import { Button, IconButton } from '@/ui/buttons'
import { ignoreSecondTap } from '@/ui/secondTap'
import type { CricketLanguage } from './cricketTexts'
import { useCricket } from './useCricket'
import './cricket.css'

type CricketFrameProps = {
  title?: string
  /** The back button, with its label or only an icon. `lang` is needed if the label isn't in the game's language. */
  back?: { label: string; lang?: CricketLanguage; iconOnly?: boolean; onClick: () => void }
  end?: ReactNode
  children: ReactNode
}

/** The frame of each screen of the game. Sets `lang` for screen readers, as the game has its own language setting. */
export function CricketFrame({ title, back, end, children }: CricketFrameProps) {
  const { game } = useCricket()
  // The screen replaces another one, so a double tap there would hit a button here.
  useLayoutEffect(() => ignoreSecondTap(), [])
  return (
    <div className="flex h-full flex-col" lang={game.language}>
      {(back || title) && (
        <header className="page-head large-text:flex-wrap">
          {back?.iconOnly && (
            <IconButton icon={ChevronLeft} label={back.label} lang={back.lang} size={24} onClick={back.onClick} />
          )}
          {back && !back.iconOnly && (
            <Button kind="link" icon={ChevronLeft} className="no-underline" onClick={back.onClick}>
              {back.label}
            </Button>
          )}
          <div className="wrap-break-word large-text:order-last large-text:basis-full">
            {title && <h1 className="page-title large-text:text-heading large-text:tracking-normal">{title}</h1>}
          </div>
          {end}
        </header>
      )}
      <main className="flex min-h-0 flex-1 flex-col overflow-y-auto px-gutter pb-section *:shrink-0">{children}</main>
    </div>
  )
}

export const Credits = ({ credits }: { credits: number }) => (
  <span className="nums ml-auto px-3 font-display text-heading">$ {credits}</span>
)
