import { saveFile } from './files'

/** Phones know these files by either type, and grey out what has another one. */
export const CSV_FILES = '.csv,text/csv,text/comma-separated-values'

/** Spreadsheet programs take a file without this mark for one in another encoding. */
const BYTE_ORDER_MARK = '\uFEFF'

/** Offers a table to the person, as `saveFile` does. */
export const saveCsvFile = (name: string, text: string) =>
  saveFile(name, BYTE_ORDER_MARK + text, 'text/csv;charset=utf-8;')
