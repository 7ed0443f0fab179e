import { onWindowEvent } from '@/services/windowEvents'

type Take = (document: unknown) => void

const waiting: unknown[] = []
let take: Take = (document) => waiting.push(document)

/** Called first at startup: the shell may send a document at once, which then waits until `takeDocuments` is called. */
export const listenForDocuments = () => onWindowEvent('documentFileOpened', (document) => take(document))

/** Calls `next` with the documents that have waited, and from now on with each new one. */
export function takeDocuments(next: Take) {
  take = next
  for (const document of waiting.splice(0)) next(document)
}
