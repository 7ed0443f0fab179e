import type { ReactNode } from 'react'
import { DEFAULT_AGENT_ICON } from '@/services/agents/chatRecords'
import { drawnSize } from '@/ui/textSize'

type Drawing = { colour: string; lines: ReactNode }

/** The drawn icons of the built-in agents, with their colours. */
export const AGENT_ICONS: ReadonlyMap<string, Drawing> = new Map([
  [
    'agent_fengshui_master',
    {
      colour: '#6366f1',
      lines: (
        <>
          <path d="M3.5 10.5 12 3.5l8.5 7v8.5a1.5 1.5 0 0 1-1.5 1.5H5A1.5 1.5 0 0 1 3.5 19Z" fillOpacity={0.2} />
          <circle cx="12" cy="13.75" r="3.75" fill="none" />
          <path d="M12 11.75v2l1.4 1" fill="none" />
        </>
      ),
    },
  ],
  [
    'agent_yixue_mentor',
    {
      colour: '#f59e0b',
      lines: (
        <>
          <rect x="4.5" y="3" width="15" height="18" rx="3" fillOpacity={0.2} />
          <path d="M8 7.5h8M8 11h8M8 14.5h3" fill="none" />
          <circle cx="15" cy="16.5" r="1.75" fill="none" />
        </>
      ),
    },
  ],
  [
    'agent_astrology_witch',
    {
      colour: '#a855f7',
      lines: (
        <>
          <circle cx="12" cy="12" r="6" fillOpacity={0.2} />
          <path
            d="M12 1v9M12 14v9M1 12h9M14 12h9M5.9 5.9l4.7 4.7M13.4 13.4l4.7 4.7M18.1 5.9l-4.7 4.7M10.6 13.4l-4.7 4.7"
            fill="none"
            strokeWidth={1.2}
          />
          <circle cx="12" cy="12" r="2" fill="none" />
        </>
      ),
    },
  ],
  [
    'agent_spiritual_guide',
    {
      colour: '#ec4899',
      lines: (
        <>
          <path d="M12 2c4.6 3.4 7 6.6 7 10s-2.4 6.6-7 10c-4.6-3.4-7-6.6-7-10s2.4-6.6 7-10Z" fillOpacity={0.2} />
          <circle cx="12" cy="12" r="3.75" fill="none" />
          <path d="M12 10.5v3M10.5 12h3" fill="none" />
        </>
      ),
    },
  ],
  [
    'agent_tcm_physician',
    {
      colour: '#10b981',
      lines: (
        <>
          <circle cx="12" cy="15.75" r="5.75" fillOpacity={0.2} />
          <circle cx="12" cy="7" r="3" fillOpacity={0.1} />
          <path d="M12 4c0-1.3.6-2.1 1.9-2.5" fill="none" />
        </>
      ),
    },
  ],
])

/** Shares of the icon's size: the largest font size, and the longest line. */
const MAX_FONT_SHARE = 0.8
const MAX_LINE_SHARE = 0.98
/** Longer texts are split into lines. The unit is the width of a Chinese character. */
const MAX_SINGLE_LINE = 2.5

/** The width of a character relative to its font size: emojis are wider, Latin letters and digits narrower. */
function measureCharacter(character: string): number {
  if (/\p{Extended_Pictographic}/u.test(character)) return 1.2
  return /^[ -~]$/.test(character) ? 0.65 : 1
}

/** Fits a text into the square icon: two Chinese characters side by side, longer texts in several lines. */
function fitText(text: string) {
  const characters = [...new Intl.Segmenter().segment(text)]
  const width = characters.reduce((sum, { segment }) => sum + measureCharacter(segment), 0)
  const hasLines = width > MAX_SINGLE_LINE
  const lineWidth = hasLines ? Math.ceil(Math.sqrt(width)) : width
  return { hasLines, share: Math.min(MAX_FONT_SHARE, MAX_LINE_SHARE / lineWidth) }
}

type AgentIconProps = { agentId?: string; icon?: string; size: number }

/** The icon of an agent: a drawing if it is built in, else the emoji or short text that the user has entered. */
export function AgentIcon({ agentId = '', icon = '', size }: AgentIconProps) {
  const drawing = AGENT_ICONS.get(agentId)
  if (drawing) {
    return (
      <svg
        aria-hidden
        viewBox="0 0 24 24"
        width={size}
        height={size}
        className="flex-none"
        fill={drawing.colour}
        stroke={drawing.colour}
        strokeWidth={1.5}
        strokeLinecap="round"
        strokeLinejoin="round"
      >
        {drawing.lines}
      </svg>
    )
  }
  const text = icon.trim() || DEFAULT_AGENT_ICON
  const { hasLines, share } = fitText(text)
  return (
    <span
      aria-hidden
      className={`grid flex-none place-items-center text-center leading-none ${hasLines ? 'break-all' : 'whitespace-nowrap'}`}
      style={{ width: size, height: size, fontSize: drawnSize(size * share) }}
    >
      {text}
    </span>
  )
}
