import { inject } from 'vitest'
import { deleteDatabase } from '@/platform/indexedDatabase'
import { SERVICE_URLS } from '@/services/serviceUrls'
import { steamDb } from '@/services/steam/steamDb'

/** "answers", "silent", a status, or an empty text for a service without an address. */
type Behaviour = 'answers' | 'silent' | '' | `${number}`

const SERVICES = { steamPrices: 'prices/v1/steam', steamStore: 'store', steamSpy: 'spy', steamImages: 'pictures' }

/** Leads the Steam tools to the tests' own server; a service that isn't named has no address, but pictures come. */
export function setSteamServices(behaviours: { [Name in keyof typeof SERVICES]?: Behaviour } = {}) {
  const wanted = { steamImages: 'answers', ...behaviours } as const
  for (const [name, path] of Object.entries(SERVICES)) {
    const behaviour = wanted[name as keyof typeof SERVICES]
    Object.assign(SERVICE_URLS, { [name]: behaviour ? `${inject('outsideServices')}/${behaviour}/${path}` : '' })
  }
}

/** An empty catalogue, also after the next opening. */
export async function emptySteamDb() {
  steamDb.page = `${inject('outsideServices')}/404/`
  await deleteDatabase('solvane_steam_db')
}
