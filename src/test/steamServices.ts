import { inject } from 'vitest'
import { deleteDatabase } from '@/platform/indexedDatabase'
import { SERVICE_URLS } from '@/services/serviceUrls'
import { steamDb } from '@/services/steam/steamDb'

/** How the service of `outsideServices.ts` responds. With an empty string, the application has no URL for it. */
type Behaviour = 'answers' | 'silent' | '' | `${number}`

const SERVICES = { steamPrices: 'prices/v1/steam', steamStore: 'store', steamSpy: 'spy', steamImages: 'pictures' }

/** Makes the Steam tools use the local test server. Services that aren't listed have no URL, except for images. */
export function setSteamServices(behaviours: { [Name in keyof typeof SERVICES]?: Behaviour } = {}) {
  const allBehaviours = { steamImages: 'answers', ...behaviours } as const
  for (const [name, path] of Object.entries(SERVICES)) {
    const behaviour = allBehaviours[name as keyof typeof SERVICES]
    Object.assign(SERVICE_URLS, { [name]: behaviour ? `${inject('outsideServices')}/${behaviour}/${path}` : '' })
  }
}

/** Empties the game catalogue, and makes its initial games unavailable, so that it stays empty when it reopens. */
export async function emptySteamDb() {
  steamDb.page = `${inject('outsideServices')}/404/`
  await deleteDatabase('solvane_steam_db')
}
