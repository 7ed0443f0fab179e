import { SERVICE_URLS } from '@/services/serviceUrls'
import type { PaletteColour } from '@/utils/hues'

export type MeditationTrack = {
  id: string
  name: string
  animation: 'waves' | 'forest' | 'stars'
  color: readonly PaletteColour[]
  /** The path on the download server, and among the application's own files. */
  path: string
}

/** The first one is also the fallback for an unknown theme. */
export const MEDITATION_TRACKS = [
  {
    id: 'local-ocean',
    name: '海浪之声',
    animation: 'waves',
    color: ['blue-300', 'cyan-300'],
    path: '/artifacts/download/music/1-ocean-wave-loops.mp3',
  },
  {
    id: 'local-ambient1',
    name: '宁静时光',
    animation: 'forest',
    color: ['emerald-300', 'teal-300'],
    path: '/artifacts/download/music/2-background.mp3',
  },
  {
    id: 'local-yoga',
    name: '瑜伽放松',
    animation: 'stars',
    color: ['purple-500', 'slate-800'],
    path: '/artifacts/download/music/4-yoga-relaxing-music.mp3',
  },
] as const satisfies readonly MeditationTrack[]

export type ThemeId = (typeof MEDITATION_TRACKS)[number]['id']

export const findTrack = (id: string | undefined) => MEDITATION_TRACKS.find((track) => track.id === id)

/** The URL on the download server or, if none is configured, of the application's own file. */
export const getTrackUrl = ({ path }: MeditationTrack) =>
  SERVICE_URLS.meditationMusic ? SERVICE_URLS.meditationMusic + path : import.meta.env.BASE_URL + path.slice(1)
