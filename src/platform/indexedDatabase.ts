import { type DBSchema, deleteDB, type IDBPDatabase, type OpenDBCallbacks, openDB } from 'idb'

/**
 * Gives an indexed database, opened at the first call. Ask for it before each use instead of holding it: after a failed
 * opening, and when the browser or a newer version in another view has closed it, the next call opens it anew.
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
      // Another view that upgrades or deletes the database would wait for this one for good.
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

/** Deletes a database. One that another view still uses goes as soon as that view has closed it. */
export const deleteDatabase = (name: string) =>
  new Promise<void>((resolve, reject) => {
    deleteDB(name, { blocked: () => resolve() }).then(resolve, reject)
  })
