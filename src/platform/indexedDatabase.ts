import { type DBSchema, deleteDB, type IDBPDatabase, type OpenDBCallbacks, openDB } from 'idb'

/**
 * Returns a function that opens an IndexedDB database on its first call. Call it before each use instead of storing the
 * connection: it reconnects if opening failed, or if the browser or an upgrade in another tab closed the connection.
 */
export function indexedDatabase<Schema extends DBSchema | unknown = unknown>(
  name: string,
  version: number,
  upgrade: NonNullable<OpenDBCallbacks<Schema>['upgrade']>,
): () => Promise<IDBPDatabase<Schema>> {
  let connection: Promise<IDBPDatabase<Schema>> | undefined
  const forget = () => {
    connection = undefined
  }
  const open = async () =>
    openDB<Schema>(name, version, {
      upgrade,
      terminated: forget,
      // Otherwise another tab that upgrades or deletes the database would wait forever.
      blocking: (_current, _blocked, event) => {
        forget()
        const database = event.target as IDBDatabase
        database.close()
      },
    })

  return () => {
    if (!connection) {
      connection = open()
      connection.catch(forget)
    }
    return connection
  }
}

/** Deletes a database. If another tab still uses it, resolves at once; the browser deletes it later. */
export const deleteDatabase = (name: string) =>
  new Promise<void>((resolve, reject) => {
    deleteDB(name, { blocked: () => resolve() }).then(resolve, reject)
  })
