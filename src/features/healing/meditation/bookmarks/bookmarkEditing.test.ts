import { expect, test } from 'vitest'
import { bookmarkLibrary } from '@/services/healing/bookmarkLibrary'
import { saveBookmarkCategory } from './bookmarkEditing'

test('saving a bookmark group completes its URLs, and drops links without one', async () => {
  const [first] = bookmarkLibrary.read().categories
  const link = { id: '', title: ' 雨声 ', url: ' rain.example/a ', description: '' }
  const unusable = { ...link, url: ' ' }
  expect(await saveBookmarkCategory({ ...first!, links: [unusable] })).toContain('至少保留 1 条有效链接')
  expect(await saveBookmarkCategory({ ...first!, title: ' ', description: ' ', links: [link, unusable] })).toBe(true)
  const { links, ...group } = bookmarkLibrary.read().categories[0]!
  expect(group).toEqual({ id: 'youtube_featured', title: first!.title, description: '' })
  expect(links).toEqual([
    { id: expect.stringMatching(/^\d+_/), title: '雨声', url: 'https://rain.example/a', description: '' },
  ])
})
