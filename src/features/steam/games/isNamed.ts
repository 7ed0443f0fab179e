import type { DBGame } from '@/services/steam/gameRecords'

/** Whether a game's name has the text anywhere in it. */
export const isNamed = ({ name }: DBGame, text: string) => name.toLowerCase().includes(text.trim().toLowerCase())
