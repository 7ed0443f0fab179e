import { Plus, Trash2 } from 'lucide-react'
import { useState } from 'react'
import { Button, IconButton } from '@/ui/buttons'
import { EditorSheet } from '@/ui/EditorSheet'
import { asOptions, FieldPair, isYearShort, NumberField, PickerField, SelectField, TextField } from '@/ui/fields'
import { createDraft, useDraft } from '@/ui/hooks/useDraft'
import { useStored } from '@/ui/hooks/useStored'
import { Row, Rows, RowText } from '@/ui/rows'
import { parseNumber } from '@/utils/numbers'
import {
  asPublisherOptions,
  type DiscountHistory,
  formatDayOrDash,
  type GamePublisher,
  listRates,
  listVersions,
  STANDARD_VERSION,
  type TrackedGame,
  toDateFieldValue,
  toIsoOrNull,
  undefinedIfEmpty,
} from './trackedGames'
import { createRecordId, customRates, customVersions } from './trackerStore'

type TrackedGameDialogProps = {
  /** The game to edit; `undefined` for a new one. */
  game?: TrackedGame
  publishers: readonly GamePublisher[]
  /** Resolves to `false` if saving fails. */
  onSave: (game: TrackedGame) => Promise<boolean>
  onClose: () => void
}

const createGameDraft = (
  game: TrackedGame | undefined,
  publishers: readonly GamePublisher[],
  rates: readonly string[],
) => ({
  publisherId: game?.publisherId ?? publishers[0]?.id ?? '',
  name: game?.name ?? '',
  releaseDate: toDateFieldValue(game?.releaseDate),
  originalPrice: String(game?.originalPrice ?? ''),
  entryDate: toDateFieldValue(game?.entryDate),
  entryPrice: String(game?.entryPrice ?? ''),
  version: game?.version || STANDARD_VERSION,
  discountRate: game?.discountRate ?? '',
  firstDiscountDate: toDateFieldValue(game?.firstDiscountDate),
  isInLibrary: game?.isInLibrary ?? false,
  isFamilyShared: game?.isFamilyShared ?? false,
  isCharityBundle: game?.isCharityBundle ?? false,
  bundleEntryDate: toDateFieldValue(game?.bundleEntryDate),
  discountHistory: game?.discountHistory ?? {},
  /** The discount in the input fields, which is not in `discountHistory` yet. */
  rate: rates[0]!,
  rateDay: '',
})
type Draft = ReturnType<typeof createGameDraft>

const FLAGS = [
  ['isInLibrary', '已入库'],
  ['isFamilyShared', '家庭库'],
  ['isCharityBundle', '进包'],
] as const

/** The history with the discount in the input fields. */
const addEnteredDiscount = ({ discountHistory, rate, rateDay }: Draft): DiscountHistory => {
  const day = toIsoOrNull(rateDay)
  return day ? { ...discountHistory, [rate]: day } : discountHistory
}

type ParsedFields = Pick<TrackedGame, 'releaseDate' | 'originalPrice' | 'entryPrice'>

const toGame = (id: string, draft: Draft, { releaseDate, originalPrice, entryPrice }: ParsedFields): TrackedGame => ({
  id,
  publisherId: draft.publisherId,
  name: draft.name.trim(),
  version: draft.version,
  releaseDate,
  originalPrice,
  entryDate: toIsoOrNull(draft.entryDate),
  entryPrice,
  isInLibrary: draft.isInLibrary,
  isFamilyShared: draft.isFamilyShared,
  isCharityBundle: draft.isCharityBundle,
  bundleEntryDate: toIsoOrNull(draft.bundleEntryDate),
  discountRate: draft.discountRate || null,
  firstDiscountDate: toIsoOrNull(draft.firstDiscountDate),
  discountHistory: undefinedIfEmpty(addEnteredDiscount(draft)),
})

/** The field shows the unit itself, so it accepts only a number. `undefined` for any other text. */
const readPrice = (text: string) => {
  const price = parseNumber(text)
  return price !== undefined && price >= 0 ? price : undefined
}

export function TrackedGameDialog({ game, publishers, onSave, onClose }: TrackedGameDialogProps) {
  // The same id for each attempt to save, so that a retry doesn't add the game twice.
  const [id] = useState(() => game?.id ?? createRecordId())
  // Also those of the game: the user may have deleted them from the lists.
  const rates = listRates([...useStored(customRates), ...(game?.discountRate ? [game.discountRate] : [])])
  const versions = listVersions([...useStored(customVersions), ...(game ? [game.version] : [])])
  const [savedDraft] = useState(() =>
    createDraft(createGameDraft(game, publishers, rates), `game_low:${game?.id ?? 'new'}`),
  )
  const { draft, edit, clear } = useDraft(savedDraft)
  const close = () => {
    clear()
    onClose()
  }
  const save = () => {
    // The form only submits valid dates.
    const releaseDate = toIsoOrNull(draft.releaseDate)!
    const originalPrice = readPrice(draft.originalPrice)
    const entryPrice = draft.entryPrice.trim() ? readPrice(draft.entryPrice) : null
    if (originalPrice === undefined) return '原价要写成数字，例如 198。'
    if (entryPrice === undefined) return '入价要写成数字，例如 59.4。'
    return onSave(toGame(id, draft, { releaseDate, originalPrice, entryPrice }))
  }
  return (
    <EditorSheet
      title={game ? '编辑游戏' : '新增游戏'}
      save={save}
      changed={JSON.stringify(draft) !== JSON.stringify(savedDraft.empty)}
      onClose={close}
    >
      <SelectField
        label="发行商"
        required
        value={draft.publisherId}
        options={asPublisherOptions(publishers)}
        onChange={(publisherId) => edit({ publisherId })}
      />
      <TextField label="游戏名称" required value={draft.name} onChange={(name) => edit({ name })} />
      <FieldPair>
        <PickerField
          type="date"
          label="上市日期"
          required
          value={draft.releaseDate}
          onChange={(releaseDate) => edit({ releaseDate })}
        />
        <NumberField
          label="原价"
          unit="元"
          required
          value={draft.originalPrice}
          onChange={(originalPrice) => edit({ originalPrice })}
        />
      </FieldPair>
      <FieldPair>
        <PickerField
          type="date"
          label="入库日期"
          value={draft.entryDate}
          onChange={(entryDate) => edit({ entryDate })}
        />
        <NumberField label="入价" unit="元" value={draft.entryPrice} onChange={(entryPrice) => edit({ entryPrice })} />
      </FieldPair>
      <SelectField
        label="版本"
        value={draft.version}
        options={asOptions(versions)}
        onChange={(version) => edit({ version })}
      />
      <FieldPair>
        <SelectField
          label="最新折扣率"
          value={draft.discountRate}
          options={[{ value: '', label: '-' }, ...asOptions(rates)]}
          onChange={(discountRate) => edit({ discountRate })}
        />
        <PickerField
          type="date"
          label="首次折扣日期"
          value={draft.firstDiscountDate}
          onChange={(firstDiscountDate) => edit({ firstDiscountDate })}
        />
      </FieldPair>
      <div className="grid grid-cols-3 gap-2 large-text:grid-cols-1">
        {FLAGS.map(([flag, label]) => (
          <button
            key={flag}
            type="button"
            role="checkbox"
            aria-checked={draft[flag]}
            className="choice"
            onClick={() => edit({ [flag]: !draft[flag] })}
          >
            {label}
          </button>
        ))}
      </div>
      {draft.isCharityBundle && (
        <PickerField
          type="date"
          label="进包日期"
          value={draft.bundleEntryDate}
          onChange={(bundleEntryDate) => edit({ bundleEntryDate })}
        />
      )}
      <HistoryEditor draft={draft} edit={edit} rates={rates} />
    </EditorSheet>
  )
}

type HistoryEditorProps = { draft: Draft; edit: (change: Partial<Draft>) => void; rates: readonly string[] }

function HistoryEditor({ draft, edit, rates }: HistoryEditorProps) {
  const discounts = Object.entries(draft.discountHistory)
  const remove = (removed: string) =>
    edit({ discountHistory: Object.fromEntries(discounts.filter(([rate]) => rate !== removed)) })
  return (
    <section className="border-line border-t pt-5">
      <h3 className="mb-4 text-small text-soft">折扣记录详情</h3>
      <FieldPair>
        <SelectField label="折扣率" value={draft.rate} options={asOptions(rates)} onChange={(rate) => edit({ rate })} />
        <PickerField type="date" label="打折日期" value={draft.rateDay} onChange={(rateDay) => edit({ rateDay })} />
      </FieldPair>
      <Button
        icon={Plus}
        className="mt-4 w-full"
        disabled={!draft.rateDay || isYearShort(draft.rateDay)}
        onClick={() => edit({ discountHistory: addEnteredDiscount(draft), rateDay: '' })}
      >
        添加折扣记录
      </Button>
      {discounts.length === 0 && <p className="mt-4 text-faint text-small">暂无折扣记录</p>}
      <Rows as="ul" className="mt-2">
        {discounts.map(([rate, day]) => (
          <Row as="li" key={rate}>
            <RowText note={formatDayOrDash(day)}>{rate}</RowText>
            <IconButton
              icon={Trash2}
              size={18}
              label={`删除 ${rate} 的记录`}
              className="at-edge"
              onClick={() => remove(rate)}
            />
          </Row>
        ))}
      </Rows>
    </section>
  )
}
