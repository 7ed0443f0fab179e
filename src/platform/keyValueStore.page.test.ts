import { afterEach, expect, test, vi } from 'vitest'
import { closeBrowserTabs, openBrowserTab } from '@/test/browserTab'

type Store = typeof import('./keyValueStore')
type TabWindow = typeof globalThis
const moduleUrl = new URL('./keyValueStore.ts', import.meta.url).href

afterEach(closeBrowserTabs)

/** A change that the store can merge with those of other tabs. */
const addMark = (text = '') => `${text}!`

const nextTask = () => new Promise((resolve) => setTimeout(resolve))

/** All tabs have the same disk. */
async function openTab(prepare?: (tab: TabWindow) => void) {
  const { window, module: store, remove } = await openBrowserTab<Store>(moduleUrl)
  prepare?.(window)
  const onTrouble = vi.fn()
  await store.openStore(onTrouble)
  /** Simulates closing the tab: requests already sent can finish, but the page runs no more code. */
  const close = async () => {
    window.dispatchEvent(new Event('pagehide'))
    await nextTask()
    // Blocks the thread that all tabs share, while the disk finishes its work.
    const end = performance.now() + 200
    while (performance.now() < end);
    remove()
  }
  return { ...store, window, onTrouble, close }
}

async function readDisk() {
  const tab = await openTab()
  return Object.fromEntries(tab.storedKeys().map((key) => [key, tab.readText(key)]))
}

test('saves what was written just before the page closes', async () => {
  const tab = await openTab()
  void tab.writeText('first', 'a')
  void tab.writeText('second', 'b')
  tab.writeTextSoon('drawn', () => 'c')
  await tab.close()
  expect(await readDisk()).toEqual({ first: 'a', second: 'b', drawn: 'c' })
})

test('saves simultaneous changes in one transaction', async () => {
  const transactions = new Set<IDBTransaction>()
  const tab = await openTab(({ IDBObjectStore: { prototype } }) => {
    const { put } = prototype
    prototype.put = function (this: IDBObjectStore, ...args) {
      transactions.add(this.transaction)
      return put.apply(this, args)
    }
  })
  await Promise.all([tab.writeText('goal', 'advanced'), tab.writeText('day', 'done')])
  expect(transactions.size).toBe(1)
  expect(await readDisk()).toEqual({ goal: 'advanced', day: 'done' })
})

/** Reads never finish, so the page closes during one: each result is dropped, and read again. */
const neverFinishReading = ({ IDBObjectStore: { prototype } }: TabWindow) => {
  const { get } = prototype
  prototype.get = function (key: string) {
    const request = get.call(this, key)
    request.onsuccess = (event) => {
      event.stopImmediatePropagation()
      this.get(key)
    }
    return request
  }
}

test('saves a change if the page closes while merging it', async () => {
  await openTab()
  const tab = await openTab(neverFinishReading)
  void tab.writeText('diary', addMark(), addMark)
  // Until the merge is reading.
  await new Promise((resolve) => setTimeout(resolve, 20))
  await tab.close()
  expect(await readDisk()).toEqual({ diary: '!' })
})

/** Delays messages, as a busy machine does. */
const delayMessages = ({ BroadcastChannel: { prototype } }: TabWindow) => {
  const { postMessage } = prototype
  prototype.postMessage = function (message) {
    setTimeout(() => postMessage.call(this, message), 60)
  }
}

test('merges simultaneous changes of two tabs to the same text', async () => {
  const tabs = [await openTab(delayMessages), await openTab(delayMessages)]
  const letters = [...'甲乙丙丁戊己庚辛']
  const saved: Promise<boolean>[] = []
  for (const [index, letter] of letters.entries()) {
    const add = (text = '') => text + letter
    const tab = tabs[index % 2]!
    saved.push(tab.writeText('diary', add(tab.readText('diary')), add))
    // Pauses after every third letter, so that some changes arrive together and others during a write.
    if (index % 3 === 2) await new Promise((resolve) => setTimeout(resolve, index))
  }
  expect(await Promise.all(saved)).toEqual(letters.map(() => true))
  const { diary } = await readDisk()
  expect([...diary!].sort()).toEqual(letters.sort())
  for (const tab of tabs) await vi.waitFor(() => expect(tab.readText('diary')).toBe(diary))
})

test('an import keeps earlier writes to other keys, and discards all later ones', async () => {
  const tab = await openTab()
  await tab.writeText('diary', 'old')
  void tab.writeText('mood', 'fine')
  await tab.replaceStore([['diary', 'restored']], { clear: false })
  void tab.writeText('diary', 'old, and a word more')
  tab.writeTextSoon('mood', () => 'worse')
  await tab.close()
  expect(await readDisk()).toEqual({ diary: 'restored', mood: 'fine' })
})

test('flushText resolves to false only for a text that was not saved', async () => {
  const tab = await openTab(({ IDBObjectStore: { prototype } }) => {
    const { put } = prototype
    prototype.put = function (text: string, key: string) {
      if (key === 'large') throw new DOMException('full', 'QuotaExceededError')
      return put.call(this, text, key)
    }
  })
  tab.writeTextSoon('large', () => 'a picture')
  void tab.writeText('small', 'a word')
  const small = tab.flushText('small')
  void tab.writeText('small', 'another word')
  expect(await small).toBe(true)
  expect([await tab.flushText('large'), await tab.flushText('small')]).toEqual([false, true])
})

/** Opens a tab whose writes all fail; `put` records them. */
async function openTabOnFullDisk() {
  const put = vi.fn((_text: string, _key: string): never => {
    throw new DOMException('full', 'QuotaExceededError')
  })
  const tab = await openTab(({ IDBObjectStore: { prototype } }) => {
    prototype.put = put
  })
  return { tab, put }
}

test('on a full disk, cached texts stay in memory, and are neither reported nor retried', async () => {
  const { tab, put } = await openTabOnFullDisk()
  tab.writeCachedText('reading', '今日宜静')
  await tab.flushText('reading')
  expect(tab.onTrouble).not.toHaveBeenCalled()
  put.mockClear()
  expect(await tab.writeText('diary', '一')).toBe(false)
  expect(tab.onTrouble).toHaveBeenCalledExactlyOnceWith('full')
  expect(new Set(put.mock.calls.map(([, key]) => key))).toEqual(new Set(['diary']))
  expect(tab.readText('reading')).toBe('今日宜静')
})

test('on a full disk, simultaneous writes to the same text all resolve to `false`', async () => {
  const { tab } = await openTabOnFullDisk()
  const saving = ['一', '二', '三'].map((text) => tab.writeText('diary', text))
  expect(await Promise.all(saving)).toEqual([false, false, false])
})

/** Simulates a full disk: the browser closes the database, and the first transaction of `mode` never fires an event. */
const closeAtFirst =
  (mode: IDBTransactionMode) =>
  ({ IDBDatabase: { prototype } }: TabWindow) => {
    const { transaction } = prototype
    prototype.transaction = function (...args) {
      const started = transaction.apply(this, args)
      if (started.mode !== mode) return started
      prototype.transaction = transaction
      for (const type of ['success', 'error', 'abort', 'complete'])
        started.addEventListener(type, (event) => event.stopImmediatePropagation(), { capture: true })
      setTimeout(() => {
        this.close()
        this.dispatchEvent(new Event('close'))
      }, 20)
      return started
    }
  }

test.each([
  ['saving', { hasOtherTab: false }],
  ['reading the changes of another tab', { hasOtherTab: true }],
])('if the database closes while %s, opens it again and saves', async (_, { hasOtherTab }) => {
  // Writes read the disk first only if there is another tab.
  if (hasOtherTab) await openTab()
  const tab = await openTab(closeAtFirst('readwrite'))
  expect(await tab.writeText('diary', addMark(), addMark)).toBe(true)
  expect(tab.onTrouble).not.toHaveBeenCalled()
  expect(await readDisk()).toEqual({ diary: '!' })
})

test.each([
  ['full', new DOMException('full disk', 'QuotaExceededError')],
  ['unsaved', new DOMException('Internal error', 'UnknownError')],
])(
  'reports %s if the database closes and cannot be opened again; retries with the next write',
  async (trouble, failure) => {
    const tab = await openTab(closeAtFirst('readwrite'))
    const { prototype } = tab.window.IDBFactory
    const { open } = prototype
    prototype.open = () => {
      throw failure
    }
    expect(await tab.writeText('diary', '一')).toBe(false)
    expect(tab.onTrouble).toHaveBeenCalledExactlyOnceWith(trouble)
    prototype.open = open
    expect(await tab.writeText('mood', '好')).toBe(true)
    expect(await readDisk()).toEqual({ diary: '一', mood: '好' })
  },
)

test('retries a write on pagehide after the database closed while merging it, and could not be opened again', async () => {
  await openTab()
  const tab = await openTab(closeAtFirst('readwrite'))
  const { prototype } = tab.window.IDBFactory
  const { open } = prototype
  prototype.open = () => {
    throw new DOMException('full disk', 'QuotaExceededError')
  }
  expect(await tab.writeText('diary', addMark(), addMark)).toBe(false)
  prototype.open = open
  tab.window.dispatchEvent(new Event('pagehide'))
  await vi.waitFor(async () => expect(await readDisk()).toEqual({ diary: '!' }))
})

test('applies a change only once if the database closes between saving and reporting it', async () => {
  // With another tab, the write is merged, and so could be applied to its own result.
  await openTab()
  const tab = await openTab(({ IDBDatabase: { prototype } }) => {
    const { transaction } = prototype
    prototype.transaction = function (...args) {
      const started = transaction.apply(this, args)
      if (started.mode !== 'readwrite') return started
      prototype.transaction = transaction
      started.addEventListener('complete', (event) => {
        event.stopImmediatePropagation()
        this.close()
        this.dispatchEvent(new Event('close'))
      })
      return started
    }
  })
  expect(await tab.writeText('diary', addMark(), addMark)).toBe(true)
  expect(await readDisk()).toEqual({ diary: '!' })
})

test('reports no failure if the database closes while saving a text that is replaced on pagehide', async () => {
  const tab = await openTab()
  await tab.writeText('diary', '一')
  closeAtFirst('readwrite')(tab.window)
  const saved = tab.writeText('diary', '一二')
  // Until its transaction has begun.
  await nextTask()
  void tab.writeText('diary', '一二三')
  tab.window.dispatchEvent(new Event('pagehide'))
  expect(await saved).toBe(true)
  expect(tab.onTrouble).not.toHaveBeenCalled()
  expect(await readDisk()).toEqual({ diary: '一二三' })
})

test('loses no change of another tab if the database closes while reading it', async () => {
  const other = await openTab()
  const tab = await openTab()
  closeAtFirst('readonly')(tab.window)
  await other.writeText('diary', '一')
  await tab.writeText('mood', '好')
  const add = (text = '') => `${text}二`
  expect(await tab.writeText('diary', add(tab.readText('diary')), add)).toBe(true)
  expect(await readDisk()).toEqual({ diary: '一二', mood: '好' })
})

/** Returns a request that fails after it was sent: `diary` is in the store, and `add` never overwrites. */
const failLater = (store: IDBObjectStore) => store.add('', 'diary')

test('a write on pagehide resolves to whether it was saved, and no earlier write overwrites it', async () => {
  const tab = await openTab(({ IDBObjectStore: { prototype } }) => {
    const { put } = prototype
    prototype.put = function (text: string, key: string) {
      return key === 'large' ? failLater(this) : put.call(this, text, key)
    }
  })
  /** Writes a text while an earlier mood is being saved, and then hides the page. */
  const writeBehind = async (earlierMood: string, key: string, text: string) => {
    void tab.writeText('mood', earlierMood)
    await nextTask()
    const saved = tab.writeText(key, text)
    tab.window.dispatchEvent(new Event('pagehide'))
    return saved
  }
  await tab.writeText('diary', '一')
  expect(await writeBehind('累', 'large', 'a picture')).toBe(false)
  expect(await writeBehind('好', 'mood', '很好')).toBe(true)
  expect(await readDisk()).toEqual({ diary: '一', mood: '很好' })
})

test('loses no change if saving fails while the page is hidden and another tab is open', async () => {
  await openTab()
  let isFull = false
  const tab = await openTab(({ IDBObjectStore: { prototype } }) => {
    const { put } = prototype
    prototype.put = function (text: string, key: string) {
      return isFull ? failLater(this) : put.call(this, text, key)
    }
  })
  await tab.writeText('diary', '一')
  const append = (letter: string) => {
    const add = (text = '') => text + letter
    return tab.writeText('diary', add(tab.readText('diary')), add)
  }
  isFull = true
  const saving = [append('二')]
  await nextTask()
  saving.push(append('三'))
  Object.defineProperty(tab.window.document, 'hidden', { value: true })
  tab.window.document.dispatchEvent(new Event('visibilitychange'))
  expect(await Promise.all(saving)).toEqual([false, false])
  isFull = false
  await tab.writeText('mood', '好')
  expect(await readDisk()).toEqual({ diary: '一二三', mood: '好' })
})

test('applies no change twice if its retry fails while a newer text is saved, as the page is hidden', async () => {
  await openTab()
  let failures = 0
  const tab = await openTab(({ IDBObjectStore: { prototype } }) => {
    const { put } = prototype
    prototype.put = function (text: string, key: string) {
      if (text !== '一二') return put.call(this, text, key)
      if (++failures === 2) {
        void append('三')
        Object.defineProperty(tab.window.document, 'hidden', { value: true })
        tab.window.document.dispatchEvent(new Event('visibilitychange'))
      }
      return failLater(this)
    }
  })
  const append = (letter: string) => {
    const add = (text = '') => text + letter
    return tab.writeText('diary', add(tab.readText('diary')), add)
  }
  await append('一')
  expect(await append('二')).toBe(true)
  await tab.writeText('mood', '好')
  expect(await readDisk()).toEqual({ diary: '一二三', mood: '好' })
})

/** Makes texts unreadable, as if their files were missing. `getAll` then fails, too. */
const damage =
  (...keys: string[]) =>
  ({ IDBObjectStore: { prototype } }: TabWindow) => {
    const { get } = prototype
    prototype.getAll = () => {
      throw new Error('Failed to read large value')
    }
    prototype.get = function (key: string) {
      if (keys.includes(key)) throw new Error('Failed to read large value')
      return get.call(this, key)
    }
  }

/** Opens a tab that can read only the mood. */
async function openDamagedTab() {
  const first = await openTab()
  await first.replaceStore(Object.entries({ diary: '一', profile: '小满', mood: '好' }), { clear: true })
  return openTab(damage('diary', 'profile'))
}

test('loads all but the unreadable texts, which stay on the disk until they are overwritten', async () => {
  const tab = await openDamagedTab()
  expect(tab.onTrouble).toHaveBeenCalledExactlyOnceWith('damaged')
  expect(tab.storedKeys()).toEqual(['mood'])
  expect(await tab.writeText('diary', '二')).toBe(true)
  expect(await readDisk()).toEqual({ diary: '二', profile: '小满', mood: '好' })
  await tab.replaceStore([['mood', '平静']], { clear: true })
  expect(await readDisk()).toEqual({ mood: '平静' })
})

test('in place of an unreadable text, a default is used only in memory', async () => {
  const tab = await openDamagedTab()
  tab.writeDefaultText('profile', 'sample')
  await tab.writeText('mood', '很好')
  expect(tab.readText('profile')).toBe('sample')
  expect(await readDisk()).toEqual({ diary: '一', profile: '小满', mood: '很好' })
})

test('regards no text as unreadable if the database closes each time', async () => {
  await (await openTab()).writeText('diary', '一')
  const tab = await openTab((window) => {
    damage()(window)
    window.IDBObjectStore.prototype.get = function () {
      this.transaction.db.close()
      throw new DOMException('The database is closing', 'InvalidStateError')
    }
  })
  expect(tab.onTrouble).toHaveBeenCalledExactlyOnceWith('closed')
  expect(await readDisk()).toEqual({ diary: '一' })
})

test('clearing the store also discards unsaved and later writes', async () => {
  const tab = await openTab()
  await tab.writeText('diary', 'old')
  void tab.writeText('mood', 'fine')
  await tab.replaceStore([], { clear: true })
  void tab.writeText('diary', 'old')
  await tab.close()
  expect(await readDisk()).toEqual({})
})

test.each([
  ['saving an entry fails', failLater],
  [
    '`put` throws',
    () => {
      throw new Error('too large')
    },
  ],
])('rolls back a failed import, and saves the writes that waited for it: %s', async (_, fail) => {
  const tab = await openTab(({ IDBObjectStore: { prototype } }) => {
    const { put } = prototype
    prototype.put = function (text: string, key: string) {
      return key === 'broken' ? fail(this) : put.call(this, text, key)
    }
  })
  await tab.writeText('diary', 'old')
  const importing = tab.replaceStore(Object.entries({ diary: 'restored', broken: 'x' }), { clear: true })
  void tab.writeText('mood', 'written meanwhile')
  await expect(importing).rejects.toThrow()
  expect(tab.readText('diary')).toBe('old')
  expect(await tab.writeText('weight', '60')).toBe(true)
  expect(await readDisk()).toEqual({ diary: 'old', mood: 'written meanwhile', weight: '60' })
})

test.each([
  ['closed', new Error('Internal error')],
  ['noRoom', new DOMException('full disk', 'QuotaExceededError')],
])('reports %s if the store cannot be opened; keeps its data', async (trouble, failure) => {
  const first = await openTab()
  await first.writeText('diary', 'old')
  let isFailing = true
  const tab = await openTab(({ IDBFactory: { prototype } }) => {
    const { open } = prototype
    prototype.open = function (...args) {
      if (isFailing) throw failure
      return open.apply(this, args)
    }
  })
  isFailing = false
  expect(tab.onTrouble).toHaveBeenCalledExactlyOnceWith(trouble)
  expect(await tab.writeText('diary', 'new')).toBe(false)
  await expect(tab.replaceStore([], { clear: true })).rejects.toThrow('请重新启动应用')
  expect(tab.requireOpenStore).toThrow('请重新启动应用')
  expect(await readDisk()).toEqual({ diary: 'old' })
})
