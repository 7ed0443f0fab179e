import type { OverlayTable } from '@/blocks/overlays/overlay'
import { agentsOverlays } from '@/features/agents/overlays'
import { dailyOverlays } from '@/features/daily/overlays'
import { destinyOverlays } from '@/features/destiny/overlays'
import { dietOverlays } from '@/features/diet/overlays'
import { divinationOverlays } from '@/features/divination/overlays'
import { growthOverlays } from '@/features/growth/overlays'
import { healingOverlays } from '@/features/healing/overlays'
import { healthOverlays } from '@/features/health/overlays'
import { psychologyOverlays } from '@/features/psychology/overlays'
import { steamOverlays } from '@/features/steam/overlays'
import { tcmOverlays } from '@/features/tcm/overlays'
import { toolsOverlays } from '@/features/tools/overlays'
import { arcadeOverlays } from '@/games/arcade/overlays'
import { boardOverlays } from '@/games/board/overlays'

/** All screens that can be opened by their id, from the tables of all areas. */
export const OVERLAYS: OverlayTable = {
  ...dailyOverlays,
  ...agentsOverlays,
  ...healthOverlays,
  ...tcmOverlays,
  ...dietOverlays,
  ...divinationOverlays,
  ...destinyOverlays,
  ...healingOverlays,
  ...psychologyOverlays,
  ...toolsOverlays,
  ...growthOverlays,
  ...boardOverlays,
  ...arcadeOverlays,
  ...steamOverlays,
}
