import { expect, test } from 'vitest'
import { bookmarkLibrary } from '@/services/healing/bookmarkLibrary'
import { saveBookmarkCategory } from './bookmarkEditing'

const link = { id: '', title: ' 雨声 ', url: ' rain.example/a ', description: '' }
const unusable = { ...link, url: ' ' }

test('rejects a bookmark group in which no link has a URL', async () => {
  const [first] = bookmarkLibrary.read().categories
  expect(await saveBookmarkCategory({ ...first!, links: [unusable] })).toContain('至少保留 1 条有效链接')
})

test('completes the links of a saved group, drops those without a URL, and restores a cleared title', async () => {
  const [first] = bookmarkLibrary.read().categories
  expect(await saveBookmarkCategory({ ...first!, title: ' ', description: ' ', links: [link, unusable] })).toBe(true)
  const { links, ...group } = bookmarkLibrary.read().categories[0]!
  expect(group).toEqual({ id: 'youtube_featured', title: first!.title, description: '' })
  expect(links).toEqual([
    { id: expect.stringMatching(/^\d+_/), title: '雨声', url: 'https://rain.example/a', description: '' },
  ])
})
