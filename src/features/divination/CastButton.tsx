import type { ComponentProps } from 'react'
import { mentionsHarm } from '@/blocks/chat/danger'
import { Button } from '@/ui/buttons'

type HarmfulQuestionNoticeProps = { question: string; className?: string }

/**
 * Explains why a question about suicide, self-harm or violence can't be cast. On the tarot screen, it also replaces
 * cards that are already dealt.
 */
export const HarmfulQuestionNotice = ({ question, className = '' }: HarmfulQuestionNoticeProps) =>
  mentionsHarm(question) && (
    <p className={`text-balance text-small text-soft ${className}`}>
      这个问题不交给运气。如果问的是别的事，换个说法就可以继续。
    </p>
  )

type CastButtonProps = ComponentProps<typeof Button> & { question: string }

/** The button that starts a cast. If the question mentions harm, it is disabled, with the reason above it. */
export const CastButton = ({ question, disabled, className = '', ...button }: CastButtonProps) => (
  <div className={`grid gap-3 ${className}`}>
    <HarmfulQuestionNotice question={question} />
    <Button {...button} disabled={disabled || mentionsHarm(question)} />
  </div>
)
