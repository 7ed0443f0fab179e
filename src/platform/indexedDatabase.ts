import { deleteDB, type IDBPDatabase, type OpenDBCallbacks, openDB, unwrap } from 'idb'

type Open<Schema> = () => Promise<IDBPDatabase<Schema>>
type Work<Schema, Result> = (database: IDBPDatabase<Schema>) => Promise<Result>

/**
 * Returns a function that opens an IndexedDB database on its first call. Pass it to `withDatabase` for each use instead
 * of storing the connection: it reconnects if opening failed, or if the browser or an upgrade in another tab closed the
 * connection.
 */
export function indexedDatabase<Schema = unknown>(
  name: string,
  version: number,
  upgrade: NonNullable<OpenDBCallbacks<Schema>['upgrade']>,
): Open<Schema> {
  let connection: Promise<IDBPDatabase<Schema>> | undefined
  const dropConnection = () => {
    connection = undefined
  }
  const open = async () => {
    const opened = await reconnectIfLost(async () =>
      openDB<Schema>(name, version, {
        upgrade,
        // Otherwise another tab that upgrades or deletes the database would wait forever.
        blocking: (_current, _blocked, event) => {
          dropConnection()
          const database = event.target as IDBDatabase
          database.close()
        },
      }),
    )
    opened.addEventListener('close', dropConnection, { once: true })
    return opened
  }

  return () => {
    if (!connection) {
      connection = open()
      connection.catch(dropConnection)
    }
    return connection
  }
}

/**
 * Reads or writes a database. Retries once, as iOS closes databases while the application is in the background. So the
 * result of `work` must be the same if it runs twice: even a failed attempt may have been saved.
 */
export const withDatabase = <Schema, Result>(open: Open<Schema>, work: Work<Schema, Result>): Promise<Result> =>
  retry(() => withDatabaseOnce(open, work))

/** Only for work that can run twice, see `withDatabase`. */
export const retry = <Result>(attempt: () => Promise<Result>): Promise<Result> =>
  attempt().catch((error) => {
    console.warn('Using a database failed, retrying:', error)
    return attempt()
  })

/** `withDatabase` without the retry. */
export async function withDatabaseOnce<Schema, Result>(
  open: Open<Schema>,
  work: Work<Schema, Result>,
): Promise<Result> {
  const database = await open()
  try {
    return await whileOpen(database, work(database))
  } catch (error) {
    // WebKit's own event may follow much later than the failure, but `open` reconnects only after it.
    if (isClosed(database)) database.dispatchEvent(new Event('close'))
    throw error
  }
}

function isClosed<Schema>(database: IDBPDatabase<Schema>): boolean {
  const connection = unwrap(database)
  try {
    // Throws if the connection is closed.
    connection.transaction(connection.objectStoreNames)
    return false
  } catch {
    return true
  }
}

/**
 * Rejects if the browser closes the database, as it does on a full disk: a transaction that has just begun then never
 * settles.
 */
const whileOpen = <Schema, Result>(database: IDBPDatabase<Schema>, work: Promise<Result>): Promise<Result> =>
  new Promise((resolve, reject) => {
    const fail = () => reject(new DOMException('The browser has closed the database', 'InvalidStateError'))
    database.addEventListener('close', fail)
    work.finally(() => database.removeEventListener('close', fail)).then(resolve, reject)
  })

/** Deletes a database. If another tab still uses it, resolves at once; the browser deletes it later. */
export const deleteDatabase = (name: string) => retry(() => reconnectIfLost(() => requestDeletion(name)))

const requestDeletion = (name: string) =>
  new Promise<void>((resolve, reject) => {
    deleteDB(name, { blocked: () => resolve() }).then(resolve, reject)
  })

/**
 * Whether WebKit's storage process has ended. Requests that were running then may fail with other errors, but the next
 * attempt to open a database fails with this one.
 */
export const isServerLost = (error: unknown) => String(error).includes('Indexed Database server lost')

/**
 * iOS may end WebKit's storage process while the application is in the background. The page's `indexedDB` then fails
 * until a reload, which would lose the user's input, but the `indexedDB` of a new iframe works. Workers can't add one.
 */
async function reconnectIfLost<Result>(request: () => Promise<Result>): Promise<Result> {
  const factory = indexedDB
  try {
    return await request()
  } catch (error) {
    if (!isServerLost(error) || !globalThis.document) throw error
    // Otherwise another database has already replaced it.
    if (indexedDB === factory) replaceFactory()
    return request()
  }
}

const SHARED_CLASSES = [
  'DOMException',
  'IDBCursor',
  'IDBDatabase',
  'IDBIndex',
  'IDBObjectStore',
  'IDBRequest',
  'IDBTransaction',
] as const

/** Replaces the global `indexedDB`, which `idb` uses. Never removes the iframe: that would close its databases. */
function replaceFactory() {
  const frame = document.createElement('iframe')
  frame.hidden = true
  document.body.append(frame)
  const frameWindow = frame.contentWindow as unknown as typeof globalThis
  // `idb` and error handlers compare classes and methods with those of the page, so the iframe's objects inherit them.
  for (const name of SHARED_CLASSES) {
    const { prototype } = frameWindow[name]
    for (const key of Object.getOwnPropertyNames(prototype)) Reflect.deleteProperty(prototype, key)
    Object.setPrototypeOf(prototype, globalThis[name].prototype)
  }
  Object.defineProperty(globalThis, 'indexedDB', { value: frameWindow.indexedDB, configurable: true })
}
