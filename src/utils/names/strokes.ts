import strokeLetters from './strokes.txt?raw'

/** The strokes of common surnames in name scoring: some of the traditional form, others of the simplified one. */
const SURNAME_STROKES: Readonly<Record<string, number>> = {
  张: 11,
  王: 4,
  李: 7,
  赵: 9,
  钱: 10,
  孙: 6,
  周: 8,
  吴: 7,
  郑: 8,
  冯: 5,
  陈: 7,
  褚: 13,
  卫: 3,
  蒋: 12,
  沈: 8,
  韩: 12,
  杨: 7,
  朱: 6,
  秦: 10,
  尤: 4,
  许: 6,
  何: 7,
  吕: 6,
  施: 9,
  孔: 4,
  曹: 11,
  严: 20,
  华: 6,
  金: 8,
  魏: 17,
  陶: 10,
  姜: 9,
}

/** `strokes.txt` has a letter for each character from U+4E00: A for one stroke, B for two, and so on. */
const FIRST_CHARACTER = 0x4e00
const LETTERS = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz'

/** The strokes of a character in any name: from the table above, or else as it is written; 0 if unknown. */
export const getSurnameStrokes = (character: string) => SURNAME_STROKES[character] ?? countWrittenStrokes(character)

function countWrittenStrokes(character: string) {
  const letter = strokeLetters.charAt((character.codePointAt(0) ?? 0) - FIRST_CHARACTER)
  return letter ? LETTERS.indexOf(letter) + 1 : 0
}
