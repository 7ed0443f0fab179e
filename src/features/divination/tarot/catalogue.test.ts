import { expect, test } from 'vitest'
import { TAROT_DECK } from './catalogue'
import { TAROT_SUITS } from './suits'

/** How many symbols a card may have. */
const SYMBOL_COUNTS = { major: [3, 4], minor: [5, 6] }

test('every card text is well-formed and unique', () => {
  const faults: string[] = []
  const seen = new Set<string>()
  const check = (card: string, text: string, form: RegExp) => {
    if (!form.test(text)) faults.push(`${card} ${text}`)
    if (seen.has(text)) faults.push(`${card} twice: ${text}`)
    seen.add(text)
  }
  for (const card of TAROT_DECK) {
    const { id, arcana, upright, reversed, symbols, myth } = card
    for (const { core, keywords, advice } of [upright, reversed]) {
      // The meaning of a minor card begins with a title, such as “火种落手：”.
      check(id, core, arcana === 'minor' ? /^[^，：]{3,5}：[^：]+。$/ : /^[^：]+。$/)
      check(id, advice, /.。$/)
      if (new Set(keywords).size !== 5 || keywords.some((word) => !word || word.length > 6))
        faults.push(`${id} ${keywords}`)
    }
    const suitHistory = arcana === 'minor' ? `${TAROT_SUITS[card.suit].history} ` : ''
    expect(card.history.startsWith(suitHistory)).toBe(true)
    check(id, card.history.slice(suitHistory.length), /.。$/)
    check(id, myth, /^像[^：]+：[^：]+。$/)
    if (!SYMBOL_COUNTS[arcana].includes(symbols.length)) faults.push(`${id} ${symbols}`)
    if (symbols.some((symbol) => symbol.length > 7)) faults.push(`${id} ${symbols}`)
  }
  expect(faults).toEqual([])
})

test('lists a symbol that a card shares with its suit only once', () => {
  const ace = TAROT_DECK.find(({ id }) => id === 'wands-01-ace')!
  // The first three are those of the suit. 发芽的木杖 is also among the card's own.
  expect(ace.symbols).toEqual(['发芽的木杖', '新绿的叶', '开阔天地', '云中之手', '远山城堡'])
})

test('the deck has 78 cards in their usual order, with the right names', () => {
  expect(new Set(TAROT_DECK.map(({ id }) => id)).size).toBe(78)
  expect([0, 10, 21, 22, 46, 77].map((index) => TAROT_DECK[index])).toMatchObject([
    { id: 'major-00-the-fool', name: '愚者', number: 0 },
    { id: 'major-10-wheel-of-fortune', name: '命运之轮' },
    { id: 'major-21-the-world', name: '世界' },
    { id: 'wands-01-ace', name: '权杖王牌', nameEn: 'Ace of Wands', element: '火' },
    { id: 'cups-11-page', name: '圣杯侍从', nameEn: 'Page of Cups', element: '水' },
    { id: 'pentacles-14-king', name: '星币国王', nameEn: 'King of Pentacles', theme: '物质、工作、身体与成果' },
  ])
})
