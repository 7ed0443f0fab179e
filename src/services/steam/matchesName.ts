import type { DBGame } from './steamGames'

/** Whether a game's name contains the text, ignoring case. */
export const matchesName = ({ name }: Pick<DBGame, 'name'>, text: string) =>
  name.toLowerCase().includes(text.trim().toLowerCase())
