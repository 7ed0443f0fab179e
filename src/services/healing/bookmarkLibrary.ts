/** Links to music, guided exercises and audiobooks on the web, in groups that the user can edit. */

import { fallback, type InferOutput, number, object, optional, string } from 'valibot'
import { readText, writeDefaultText } from '@/platform/keyValueStore'
import { listOfRecords, storedValue } from '@/platform/storedValue'

const BOOKMARK_LIBRARY_KEY = 'solvane_bookmark_library'

const BookmarkLinkSchema = object({
  id: string(),
  title: string(),
  url: string(),
  /** Shown only in the editor, not in the list. */
  description: optional(string(), ''),
})
const BookmarkCategorySchema = object({
  id: string(),
  title: string(),
  description: optional(string(), ''),
  links: listOfRecords(BOOKMARK_LIBRARY_KEY, BookmarkLinkSchema),
})
const BookmarkLibrarySchema = object({
  version: fallback(optional(number(), 1), 1),
  categories: listOfRecords(BOOKMARK_LIBRARY_KEY, BookmarkCategorySchema),
})
export type BookmarkCategory = InferOutput<typeof BookmarkCategorySchema>
export type BookmarkLink = InferOutput<typeof BookmarkLinkSchema>
type BookmarkLibrary = InferOutput<typeof BookmarkLibrarySchema>

const youtube = (words: string) => `https://www.youtube.com/results?search_query=${encodeURIComponent(words)}`
const bilibili = (words: string) => `https://search.bilibili.com/all?keyword=${encodeURIComponent(words)}`

type Group = Omit<BookmarkCategory, 'links'> & { links: Readonly<Record<string, string>> }

/** Only home and search pages: links to single recordings soon break. */
const GROUPS: readonly Group[] = [
  {
    id: 'youtube_featured',
    title: 'YouTube 静心精选',
    description: '找一段合适的声音，闭上眼睛听',
    links: {
      正念冥想引导: youtube('正念冥想 引导'),
      睡前身体扫描: youtube('身体扫描 睡前 引导'),
      雨声与海浪: youtube('雨声 海浪 白噪音'),
      颂钵: youtube('颂钵 音疗'),
    },
  },
  {
    id: 'bilibili_practice',
    title: '哔哩哔哩跟练',
    description: '想动一动，或者有人带着做',
    links: {
      呼吸练习: bilibili('呼吸练习 跟练'),
      八段锦: bilibili('八段锦 跟练'),
      睡前瑜伽: bilibili('睡前瑜伽'),
    },
  },
  {
    id: 'audiobooks',
    title: '听书与播客',
    description: '让别人的故事陪你一会儿',
    links: {
      喜马拉雅: 'https://www.ximalaya.com/',
      小宇宙: 'https://www.xiaoyuzhoufm.com/',
      'LibriVox 公版有声书': 'https://librivox.org/',
    },
  },
  {
    id: 'music',
    title: '音乐平台',
    description: '',
    links: {
      网易云音乐: 'https://music.163.com/',
      QQ音乐: 'https://y.qq.com/',
      'Apple Music': 'https://music.apple.com/',
      Spotify: 'https://open.spotify.com/',
    },
  },
]

export const DEFAULT_BOOKMARK_LIBRARY: BookmarkLibrary = {
  version: 1,
  categories: GROUPS.map(({ links, ...group }) => ({
    ...group,
    links: Object.entries(links).map(([title, url], index) => ({
      id: `${group.id}_${index + 1}`,
      title,
      url,
      description: '',
    })),
  })),
}

export const bookmarkLibrary = storedValue(BOOKMARK_LIBRARY_KEY, BookmarkLibrarySchema, () => DEFAULT_BOOKMARK_LIBRARY)

/** Saves the default library on the first start. Later versions of the defaults then don't change the user's links. */
export function seedBookmarkLibrary() {
  if (readText(BOOKMARK_LIBRARY_KEY) === undefined) {
    writeDefaultText(BOOKMARK_LIBRARY_KEY, JSON.stringify(DEFAULT_BOOKMARK_LIBRARY))
  }
}
