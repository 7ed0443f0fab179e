/*
 * Picks the drawing that belongs to a badge's id and renders it. `BadgeMark` imports this module
 * lazily, so the static imports below put off loading all the drawings until the first emblem is
 * shown.
 */
import type { ComponentType } from 'react'
import type { Badge, EmblemId } from '@/services/badges/badges'
import {
  AlmanacPicking,
  BlessingKarmic,
  ChineseZodiac,
  MeridianClock,
  QimenDivination,
  SolarTerm,
  ThirtySixPalaces,
  ZiweiPalace,
} from './culture'
import { DoubleNinth } from './DoubleNinth'
import { DragonBoat } from './DragonBoat'
import { DragonHead } from './DragonHead'
import { GhostFestival } from './GhostFestival'
import { Laba } from './Laba'
import { LanternFestival } from './LanternFestival'
import { LittleNewYear } from './LittleNewYear'
import { MidAutumn } from './MidAutumn'
import { NewYearEve } from './NewYearEve'
import { Qixi } from './Qixi'
import { SpringFestival } from './SpringFestival'

/**
 * Typed as a full `Record`, so a new `EmblemId` without a drawing doesn't compile. The keys must
 * equal the badge ids: `badge_qixi` renders `Qixi`.
 */
const DRAWINGS: Record<EmblemId, ComponentType> = {
  badge_spring_festival: SpringFestival,
  badge_lantern_festival: LanternFestival,
  badge_dragon_head: DragonHead,
  badge_dragon_boat: DragonBoat,
  badge_qixi: Qixi,
  badge_ghost: GhostFestival,
  badge_mid_autumn: MidAutumn,
  badge_double_ninth: DoubleNinth,
  badge_laba: Laba,
  badge_little_new_year: LittleNewYear,
  badge_new_year_eve: NewYearEve,
  badge_chinese_zodiac: ChineseZodiac,
  badge_meridian_clock: MeridianClock,
  badge_thirty_six_palaces: ThirtySixPalaces,
  badge_ziwei_palace: ZiweiPalace,
  badge_blessing_karmic: BlessingKarmic,
  badge_solar_term: SolarTerm,
  badge_almanac_picking: AlmanacPicking,
  badge_qimen_divination: QimenDivination,
}

export function Emblem({ badge }: { badge: Badge }) {
  // Only the badges of the agents have no drawing, and `BadgeMark` shows their emoji.
  const Drawing = DRAWINGS[badge.id as EmblemId]
  // The name is capitalized because JSX would treat a lowercase one as an HTML tag. React throws
  // on an undefined component, so callers must sort out badges without an entry first, as
  // `BadgeMark` does by `series`.
  return <Drawing />
}
