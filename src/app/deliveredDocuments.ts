import { onWindowEvent } from '@/services/windowEvents'

type DocumentHandler = (document: unknown) => void

const waiting: unknown[] = []
let handleDocument: DocumentHandler = (document) => waiting.push(document)

/** Called first at startup: the shell may send a document at once, which then waits for `setDocumentHandler`. */
export const listenForDocuments = () => onWindowEvent('documentFileOpened', (document) => handleDocument(document))

/** Calls `handler` with the documents that have waited, and from now on with each new one. */
export function setDocumentHandler(handler: DocumentHandler) {
  handleDocument = handler
  for (const document of waiting.splice(0)) handler(document)
}
