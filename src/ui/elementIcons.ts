import { Droplets, Flame, Gem, type LucideIcon, Mountain, TreePine } from 'lucide-react'
import type { FiveElement } from '@/utils/calendar/elements'

export const ELEMENT_ICONS: Readonly<Record<FiveElement, LucideIcon>> = {
  木: TreePine,
  火: Flame,
  土: Mountain,
  金: Gem,
  水: Droplets,
}
