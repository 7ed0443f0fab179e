import { array, fallback, object, string } from 'valibot'
import { expect, test, vi } from 'vitest'
import { storedKeys, writeText } from './keyValueStore'
import { listOfRecords, listWithin, saveFields, saveRecord, storedList, storedValue } from './storedValue'

vi.mock('./keyValueStore', async (importActual) => {
  const store = await importActual<typeof import('./keyValueStore')>()
  return { ...store, writeText: vi.fn(store.writeText) }
})

const notes = storedList('notes', object({ id: string(), text: string() }))
const body = storedValue('body', object({ height: string(), weight: string() }), () => ({ height: '', weight: '' }))

/** Simulates a full disk: the next write resolves to `false`. */
function fillDisk() {
  const write = vi.mocked(writeText).getMockImplementation()!
  vi.mocked(writeText).mockImplementationOnce((key, text) => write(key, text).then(() => false))
}

test('removes a record that could not be saved, but not one that was added meanwhile', async () => {
  const [first, second, third] = ['1', '2', '3'].map((id) => ({ id, text: id }))
  await notes.write([first!])
  fillDisk()
  const isSaved = saveRecord(notes, second!)
  void notes.add(third!)
  expect(await isSaved).toBe(false)
  expect(notes.read()).toEqual([third, first])
  expect(await saveRecord(notes, second!)).toBe(true)
  expect(notes.read()).toEqual([second, third, first])
})

test('restores a record whose change could not be saved', async () => {
  const note = { id: '1', text: 'before' }
  await notes.write([note])
  fillDisk()
  expect(await saveRecord(notes, { ...note, text: 'after' })).toBe(false)
  expect(notes.read()).toEqual([note])
})

test('restores a field that could not be saved, but not one that was changed meanwhile', async () => {
  fillDisk()
  const height = saveFields(body, { height: '170' })
  void body.change((current) => ({ ...current, weight: '60' }))
  expect(await height).toBe(false)
  expect(body.read()).toEqual({ height: '', weight: '60' })
})

test('changing one field preserves what another tab has saved in the others', async () => {
  const Shelf = object({ owner: string(), books: array(string()), films: array(string()) })
  const shelf = storedValue('shelf', Shelf, () => ({ owner: '', books: [], films: [] }))
  /** Applies the last change to what another tab has saved, as the store does when it merges them. */
  const mergeLastChange = () => {
    const [, , change] = vi.mocked(writeText).mock.lastCall!
    return JSON.parse(change!('{"owner":"小满","books":["茶经"],"films":["活着"]}'))
  }
  await listWithin(shelf, 'books').change((books) => [...books, '周易'])
  expect(mergeLastChange()).toEqual({ owner: '小满', books: ['茶经', '周易'], films: ['活着'] })
  await saveFields(shelf, { owner: '立夏' })
  expect(mergeLastChange()).toEqual({ owner: '立夏', books: ['茶经'], films: ['活着'] })
})

test('sets the text aside if it contains a record in place of a list', async () => {
  const Shelf = object({ books: listOfRecords('shelf', object({ title: fallback(string(), '') })) })
  const shelf = storedValue('shelf', Shelf, () => ({ books: [] }))
  await writeText('shelf', '{"books":{"title":"周易"}}')
  expect(shelf.read()).toEqual({ books: [] })
  expect(storedKeys().some((key) => key.startsWith('set_aside:shelf'))).toBe(true)
})
