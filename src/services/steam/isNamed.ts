import type { DBGame } from './steamGames'

/** Whether a game's name has the text anywhere in it. */
export const isNamed = ({ name }: Pick<DBGame, 'name'>, text: string) =>
  name.toLowerCase().includes(text.trim().toLowerCase())
