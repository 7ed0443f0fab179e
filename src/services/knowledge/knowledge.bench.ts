import { parseCSV, processCSVData } from './knowledgeRows'
import { normalizeEntry, normalizeQuestion, scoreEntry } from './knowledgeScore'

const table = Array.from(
  { length: 5000 },
  (_, index) => `水晶${index},安神/助眠/专注,放在床头或书桌，每周用清水冲洗一次`,
)
const entries = processCSVData(parseCSV(`名称,功效,用法\n${table.join('\n')}`), '名称', ['功效']).map(normalizeEntry)
const question = normalizeQuestion('水晶42有什么功效？')

export const benchmarks = {
  'searches among 5,000 knowledge entries in memory': {
    operations: 1,
    run: () => {
      for (const entry of entries) scoreEntry(entry, question)
    },
  },
}
