import { Banknote, CircleDollarSign, CreditCard, House, type LucideIcon, Trash2, TrendingUp } from 'lucide-react'
import { useState } from 'react'
import { AddButton } from '@/ui/AddButton'
import { IconButton } from '@/ui/buttons'
import { Facts } from '@/ui/Facts'
import { ChoiceGroup } from '@/ui/fields'
import { createDraft, useDraft } from '@/ui/hooks/useDraft'
import { useStored } from '@/ui/hooks/useStored'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { Row, Rows, RowText } from '@/ui/rows'
import { Spoken } from '@/ui/Spoken'
import { EmptyState } from '@/ui/states'
import { hueText } from '@/utils/hues'
import { formatMoney } from './amounts'
import { type AssetEntry, addAsset, assets, summarizeAssets } from './assets'
import { deleteFrom, SAMPLES_NOTE } from './listWithSamples'
import { MoneySheet } from './MoneySheet'
import { Share } from './Share'

type AssetType = { label: string; icon: LucideIcon; colour: string }

const ASSET_TYPES: Record<string, AssetType> = {
  cash: { label: '现金存款', icon: Banknote, colour: hueText('green') },
  investment: { label: '投资理财', icon: TrendingUp, colour: hueText('blue') },
  property: { label: '固定资产', icon: House, colour: hueText('amber') },
  debt: { label: '负债贷款', icon: CreditCard, colour: hueText('rose') },
}
const OTHER_TYPE: AssetType = { label: '其他', icon: CircleDollarSign, colour: hueText('slate') }

const getType = (type: string) => (Object.hasOwn(ASSET_TYPES, type) ? ASSET_TYPES[type]! : OTHER_TYPE)

export function AssetManagerScreen({ onBack }: { onBack: () => void }) {
  const entries = useStored(assets.shown)
  const [isAdding, setIsAdding] = useState(false)
  const { netWorth, total, debts, distribution } = summarizeAssets(entries)
  return (
    <PageFrame title="资产管理" onBack={onBack}>
      {!assets.hasBegun() && <p className="mt-4 text-ochre text-small">{SAMPLES_NOTE}</p>}
      <Facts className="mt-6" facts={[{ name: '净资产总额', value: formatMoney(netWorth), leads: true }]} />
      <Facts
        className="mt-6 border-line border-y py-5"
        facts={[
          { name: '总资产', value: formatMoney(total), tint: 'jade' },
          { name: '总负债', value: formatMoney(debts), tint: 'cinnabar' },
        ]}
      />
      {distribution.length > 0 && (
        <section className="mt-section">
          <SectionHead title="资产分布" />
          <div className="grid gap-5">
            {distribution.map(({ category, sum }) => (
              <Share key={category} name={getType(category).label} amount={sum} total={total} />
            ))}
          </div>
        </section>
      )}
      <section className="mt-section mb-24">
        <SectionHead title="资产明细" subtitle={`${entries.length} ITEMS`} />
        <Rows as="ul">
          {entries.map((entry) => (
            <AssetRow key={entry.id} entry={entry} />
          ))}
        </Rows>
        {entries.length === 0 && (
          <EmptyState emblem="产" heading="还没有资产" text="点右下角的加号，记下存款、房产或贷款。" />
        )}
      </section>
      <AddButton label="添加新资产" onClick={() => setIsAdding(true)} />
      {isAdding && <AddAsset onClose={() => setIsAdding(false)} />}
    </PageFrame>
  )
}

function AssetRow({ entry }: { entry: AssetEntry }) {
  const { name, amount, type, date } = entry
  const { label, icon: Icon, colour } = getType(type)
  const signedAmount = `${amount < 0 ? '-' : '+'}${formatMoney(Math.abs(amount))}`
  const note = [date, label].filter(Boolean).join(' · ')
  return (
    <Row as="li">
      <Spoken text={`${name}，${signedAmount}，${note}`}>
        <Icon size={20} style={{ color: colour }} />
        <RowText note={note}>
          <span className="line-clamp-2 break-words">{name}</span>
        </RowText>
        <span className={`nums ${amount < 0 ? 'text-cinnabar' : 'text-jade'}`}>{signedAmount}</span>
      </Spoken>
      <IconButton
        icon={Trash2}
        label={`删除 ${name}`}
        title="删除"
        size={18}
        className="at-edge"
        onClick={() => deleteFrom(assets, entry)}
      />
    </Row>
  )
}

const assetDraft = createDraft({ name: '', amount: '', type: 'cash' }, 'asset')

function AddAsset({ onClose }: { onClose: () => void }) {
  const { draft, edit, clear } = useDraft(assetDraft)
  const save = async (name: string, amount: number) => {
    const isSaved = await addAsset({ name, amount, type: draft.type })
    if (isSaved) clear()
    return isSaved
  }
  return (
    <MoneySheet
      title="添加新资产"
      onClose={onClose}
      draft={draft}
      edit={edit}
      onSave={save}
      namePlaceholder="资产名称 (如: 招行卡, 股票账户)"
      kind={
        <ChoiceGroup
          label="资产类型"
          className="grid-cols-2 large-text:grid-cols-1"
          value={draft.type}
          options={Object.entries(ASSET_TYPES).map(([value, { label }]) => ({ value, label }))}
          onChange={(type) => edit({ type })}
        />
      }
    />
  )
}
