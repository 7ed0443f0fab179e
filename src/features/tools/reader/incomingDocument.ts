import { object, optional, parse, string } from 'valibot'
import { openOverlay } from '@/services/windowEvents'
import { toast } from '@/ui/notices'
import { observable } from '@/utils/observable'
import { wait } from '@/utils/wait'
import { getDocumentFormat } from './documentNames'
import { addDocument } from './documents'

const Delivery = object({ uri: string(), content: optional(string(), '') })

const PAUSE_MS = 500

/** How many documents are being taken in. */
export const incomingDocumentCount = observable(0)

/** Takes in a document that was opened from outside the application, and shows it over whatever is open. */
export async function handleDocumentFileOpened(detail: unknown) {
  incomingDocumentCount.change((count) => count + 1)
  // An open reader says first what it is doing: a large text keeps it from drawing.
  await wait(PAUSE_MS)
  try {
    const { uri, content } = parse(Delivery, detail)
    const name = uri.slice(uri.lastIndexOf('/') + 1) || '外部文档'
    const documentId = await addDocument({
      name,
      content,
      path: uri,
      source: 'external',
      format: getDocumentFormat(uri),
    })
    if (!documentId) throw new Error('The store refused the document.')
    openOverlay('reading_page', { documentId })
    toast('文档导入成功')
  } catch (error) {
    console.error('外部文件加载失败', error)
    toast('加载外部文件失败', { tone: 'warning' })
  } finally {
    incomingDocumentCount.change((count) => count - 1)
  }
}
