import { saveChange } from '@/platform/storedValue'
import { type BookmarkCategory, type BookmarkLink, bookmarkLibrary } from '@/services/healing/bookmarkLibrary'
import { createTimeId } from '@/utils/ids'

const WEB_ADDRESS = /^https?:\/\//i

/** Other links must not open: a `javascript:` link in a forged backup could run code in the application. */
export const isWebAddress = (url: string) => WEB_ADDRESS.test(url)

export const createLink = (): BookmarkLink => ({
  id: createTimeId(),
  title: '新链接',
  url: 'https://',
  description: '',
})

export const createCategory = (): BookmarkCategory => ({
  id: createTimeId(),
  title: '新分组',
  description: '',
  links: [createLink()],
})

function cleanLink({ id, title, url, description }: BookmarkLink): BookmarkLink {
  const address = url.trim()
  return {
    id: id || createTimeId(),
    title: title.trim(),
    url: address && !isWebAddress(address) ? `https://${address}` : address,
    description: description.trim(),
  }
}

/** Saves an edited group. Resolves to an error message if it has no valid link, or to `false` if saving fails. */
export async function saveBookmarkCategory(edited: BookmarkCategory): Promise<boolean | string> {
  const links = edited.links.map(cleanLink).filter(({ title, url }) => title && url)
  if (links.length === 0) return '至少保留 1 条有效链接（标题与URL不能为空）'
  return saveChange(bookmarkLibrary, (library) => {
    const { categories } = library
    const isNew = !categories.some(({ id }) => id === edited.id)
    if (isNew) return { ...library, categories: [...categories, { ...edited, links }] }
    const change = (category: BookmarkCategory) => ({
      ...category,
      title: edited.title.trim() || category.title,
      description: edited.description.trim(),
      links,
    })
    return { ...library, categories: categories.map((each) => (each.id === edited.id ? change(each) : each)) }
  })
}
