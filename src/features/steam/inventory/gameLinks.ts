import { Database, ExternalLink, type LucideIcon } from 'lucide-react'
import { SERVICE_URLS } from '@/services/serviceUrls'

type GameLink = { icon: LucideIcon; label: string; title: string; address: string }

export const getGameLinks = (id: number): GameLink[] => [
  { icon: Database, label: 'SteamDB', title: 'SteamDB 数据', address: `${SERVICE_URLS.steamDb}/app/${id}/` },
  { icon: ExternalLink, label: '前往商店', title: '前往商店', address: `${SERVICE_URLS.steamStore}/app/${id}` },
]
