import { saveFile } from './files'

/** For `pickFile`. Phones use either MIME type for CSV, and grey out all others. */
export const CSV_FILES = '.csv,text/csv,text/comma-separated-values'

/** Without it, spreadsheet programs don't recognise the file as UTF-8. */
const BYTE_ORDER_MARK = '\uFEFF'

/** Downloads or shares CSV text, as `saveFile` does. */
export const saveCsvFile = (name: string, text: string) =>
  saveFile(name, BYTE_ORDER_MARK + text, 'text/csv;charset=utf-8;')
