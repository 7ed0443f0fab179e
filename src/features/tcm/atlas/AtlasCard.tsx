import { ChevronRight } from 'lucide-react'
import type { ReactNode } from 'react'
import type { UserProfile } from '@/services/profile/userProfile'
import { Row } from '@/ui/rows'

/** The pages that the atlas opens. */
export type AtlasPage =
  | 'health_record'
  | 'physiological_age_test_page'
  | 'weight_trend_detail'
  | 'blood_pressure'
  | 'blood_glucose'
  | 'organ_rhythm'
  | 'ziwei_palace_page'
  | 'sanliu_gong'

export type AtlasListProps = { profile: UserProfile; onOpen: (page: AtlasPage) => void }

type AtlasCardProps = {
  title: ReactNode
  note?: string
  /** English lines above the title and at the end. */
  caption?: string
  english?: string
  /** Replaces the arrow on the right. */
  end?: ReactNode
  onOpen?: () => void
  children?: ReactNode
}

/** An entry of the atlas. With `onOpen`, the whole card is a button. */
export const AtlasCard = ({ title, note, caption, english, end, onOpen, children }: AtlasCardProps) => (
  <Row as={onOpen ? 'button' : 'div'} className="py-5!" onClick={onOpen}>
    <span className="min-w-0 flex-[1_1_calc(9em*var(--text-zoom))]">
      {caption && <span className="block text-faint text-micro">{caption}</span>}
      <span className="block font-display font-semibold text-heading">{title}</span>
      {note && <span className="nums mt-1 block text-small text-soft">{note}</span>}
      {children}
      {english && <span className="mt-1 block text-faint text-micro">{english}</span>}
    </span>
    {end ?? (onOpen && <ChevronRight size={18} className="text-faint" />)}
  </Row>
)

export const Quote = ({ children }: { children: ReactNode }) => (
  <span className="mt-2 block text-body text-soft">「{children}」</span>
)
