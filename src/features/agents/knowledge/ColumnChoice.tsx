import { ChoiceGroup } from '@/ui/fields'
import { SectionHead } from '@/ui/PageFrame'
import { ErrorLine } from '@/ui/states'
import { toggleListItem } from '@/utils/lists'
import type { ParsedTable } from './readTable'

const CHOICES = 'grid-cols-2 *:min-w-0 *:wrap-anywhere large-text:grid-cols-1'

type ColumnChoiceProps = {
  table: ParsedTable
  onChange: (change: Partial<Pick<ParsedTable, 'keyColumn' | 'keywordColumns'>>) => void
}

/** Lets the user choose the column with the titles of the entries, and the columns with their search keywords. */
export function ColumnChoice({ table, onChange }: ColumnChoiceProps) {
  const { rows, repeated, headers, keyColumn, keywordColumns } = table
  const first = rows[0]!
  const keywords = keywordColumns.map((column) => first.get(column)).filter(Boolean)
  return (
    <>
      <div>
        <SectionHead title="映射字段" />
        <p className="-mt-2 text-small text-soft">已解析 {rows.length} 条数据</p>
        <ErrorLine className="mt-2 wrap-anywhere" text={describeRepeated(repeated)} />
      </div>
      <fieldset>
        <legend className="mb-3 text-small text-soft">
          标题列 (Primary Key) <span className="text-cinnabar">*</span>
        </legend>
        <ChoiceGroup
          label="标题列"
          className={CHOICES}
          value={keyColumn}
          options={headers.map((header) => ({ value: header, label: header }))}
          onChange={(header) => onChange({ keyColumn: header })}
        />
      </fieldset>
      <fieldset>
        <legend className="mb-3 text-small text-soft">检索关键词列 (可选多选)</legend>
        <div className={`grid gap-2 ${CHOICES}`}>
          {headers.map((header) => (
            <button
              key={header}
              type="button"
              className="choice"
              aria-pressed={keywordColumns.includes(header)}
              onClick={() => onChange({ keywordColumns: toggleListItem(keywordColumns, header) })}
            >
              {header}
            </button>
          ))}
        </div>
      </fieldset>
      <section>
        <h3 className="mb-2 text-small text-soft">预览第一条</h3>
        <dl className="grid gap-1 border-line border-l pl-4 text-small wrap-anywhere">
          <Preview name="标题:">{first.get(keyColumn)}</Preview>
          <Preview name="关键词源:">{keywords.join(', ')}</Preview>
        </dl>
      </section>
    </>
  )
}

const describeRepeated = (columns: string[]) =>
  columns.length > 0
    ? `表中有不止一列叫${columns.map((column) => `「${column}」`).join('、')}，只会导入最后一列。要都保留，请先在表格里改名。`
    : undefined

const Preview = ({ name, children }: { name: string; children: string | undefined }) => (
  <div className="line-clamp-3">
    <dt className="inline text-faint">{name} </dt>
    <dd className="inline">{children}</dd>
  </div>
)
