import { knowledgeBase } from '@/services/knowledge/knowledgeBase'
import { parseCSV, processCSVData } from '@/services/knowledge/knowledgeRows'
import { getCollectionName } from './documentNames'

/**
 * Imports a table into the knowledge base as a collection. Its first column becomes the keys of the entries. Rejects if
 * the table has no rows; the empty collection then stays.
 */
export async function importDocumentToKnowledgeBase(name: string, text: string) {
  const { id } = await knowledgeBase.createCollection(getCollectionName(name), 'csv', `来自本地阅读导入：${name}`)
  const rows = parseCSV(text)
  const [keyColumn, ...keywordColumns] = rows[0]?.keys() ?? []
  if (keyColumn === undefined) throw new Error('CSV 解析结果为空，请检查表头与分隔符。')
  await knowledgeBase.addEntries(id, processCSVData(rows, keyColumn, keywordColumns))
}
