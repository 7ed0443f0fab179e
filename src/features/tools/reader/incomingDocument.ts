import { object, optional, parse, string } from 'valibot'
import { openOverlay } from '@/services/windowEvents'
import { toast } from '@/ui/notices'
import { observable } from '@/utils/observable'
import { wait } from '@/utils/wait'
import { getDocumentFormat } from './documentNames'
import { addDocument } from './documents'

const FileOpenedDetail = object({ uri: string(), content: optional(string(), '') })

const RENDER_PAUSE_MS = 500

/** Number of documents being imported. */
export const incomingDocumentCount = observable(0)

/** Imports a document that another app has opened with this one, and shows it above the current screen. */
export async function handleDocumentFileOpened(detail: unknown) {
  incomingDocumentCount.change((count) => count + 1)
  // Lets an open reader render its loading state first, as importing a large text blocks it.
  await wait(RENDER_PAUSE_MS)
  try {
    const { uri, content } = parse(FileOpenedDetail, detail)
    // The name stays percent-encoded.
    const name = uri.slice(uri.lastIndexOf('/') + 1) || '外部文档'
    const documentId = await addDocument({
      name,
      content,
      path: uri,
      source: 'external',
      format: getDocumentFormat(uri),
    })
    if (!documentId) throw new Error('The document could not be saved')
    openOverlay('reading_page', { documentId })
    toast('文档导入成功')
  } catch (error) {
    console.error('外部文件加载失败', error)
    toast('加载外部文件失败', { tone: 'warning' })
  } finally {
    incomingDocumentCount.change((count) => count - 1)
  }
}
