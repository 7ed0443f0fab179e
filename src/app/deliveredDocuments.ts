import { onWindowEvent } from '@/services/windowEvents'

type Take = (document: unknown) => void

const waiting: unknown[] = []
let take: Take = (document) => waiting.push(document)

/** The shell may hand over a document as soon as the page has loaded, long before anything can show it. */
export const listenForDocuments = () => onWindowEvent('documentFileOpened', (document) => take(document))

/** From now on documents are taken at once, after those that have waited. */
export function takeDocuments(next: Take) {
  take = next
  for (const document of waiting.splice(0)) next(document)
}
