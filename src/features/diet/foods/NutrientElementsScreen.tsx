import { ChevronRight, Citrus, FlaskConical, Gem, type LucideIcon, Zap } from 'lucide-react'
import { type CSSProperties, useState } from 'react'
import { Button } from '@/ui/buttons'
import { Modal } from '@/ui/Modal'
import { Chip } from '@/ui/measures'
import { PageFrame } from '@/ui/PageFrame'
import { Panel } from '@/ui/Panel'
import { Row, Rows } from '@/ui/rows'
import { getColour, type Tint, tintStyle } from '@/ui/tint'
import { ENERGY_NUTRIENTS, MINERALS, type Nutrient, OTHER_NUTRIENTS, VITAMINS } from './nutrients'

type NutrientGroup = {
  id: string
  label: string
  en: string
  icon: LucideIcon
  tint: Tint
  nutrients: readonly Nutrient[]
}

const VITAMIN_GROUP: NutrientGroup = {
  id: 'vitamins',
  label: '维生素',
  en: 'Vitamins',
  icon: Citrus,
  tint: 'accent-healing',
  nutrients: VITAMINS,
}
const NUTRIENT_GROUPS: readonly NutrientGroup[] = [
  VITAMIN_GROUP,
  { id: 'minerals', label: '矿物质', en: 'Minerals', icon: Gem, tint: 'accent-home', nutrients: MINERALS },
  { id: 'energy', label: '供能营养素', en: 'Energy', icon: Zap, tint: 'ochre', nutrients: ENERGY_NUTRIENTS },
  { id: 'others', label: '其他成份', en: 'Others', icon: FlaskConical, tint: 'azure', nutrients: OTHER_NUTRIENTS },
]

/** A reference of nutrients, without AI. */
export function NutrientElementsScreen({ onBack }: { onBack: () => void }) {
  const [group, setGroup] = useState(VITAMIN_GROUP)
  const [opened, setOpened] = useState<Nutrient>()
  return (
    <PageFrame title="营养素" subtitle="Nutrient Elements Encyclopedia" onBack={onBack}>
      <div role="tablist" aria-label="营养素类别" className="mt-5 grid grid-cols-4 gap-2 large-text:grid-cols-2">
        {NUTRIENT_GROUPS.map((each) => (
          <button
            key={each.id}
            type="button"
            role="tab"
            aria-selected={each === group}
            className="choice flex-col px-0 py-2"
            // The colour that `choice` gives to the selected tab.
            style={{ '--accent': getColour(each.tint) } as CSSProperties}
            onClick={() => setGroup(each)}
          >
            <each.icon size={18} className="text-(--accent)" />
            {each.label}
          </button>
        ))}
      </div>
      <div style={tintStyle(group.tint)}>
        <p className="mt-5 text-faint text-label">
          <span className="text-(--tint)">{group.en}</span> · {group.nutrients.length} 种
        </p>
        <Rows
          as="ul"
          key={group.id}
          className="mt-1 transition duration-move starting:translate-y-2 starting:opacity-0"
        >
          {group.nutrients.map((nutrient) => (
            <li key={nutrient.name}>
              <NutrientCard nutrient={nutrient} group={group} onOpen={() => setOpened(nutrient)} />
            </li>
          ))}
        </Rows>
      </div>
      {opened && <NutrientSheet nutrient={opened} group={group} onClose={() => setOpened(undefined)} />}
    </PageFrame>
  )
}

type NutrientCardProps = { nutrient: Nutrient; group: NutrientGroup; onOpen: () => void }

const NutrientCard = ({ nutrient, group, onOpen }: NutrientCardProps) => (
  <Row as="button" className="flex-nowrap" onClick={onOpen}>
    <group.icon size={20} className="text-(--tint)" />
    <span className="min-w-0 flex-1">
      <span className="flex flex-wrap items-center gap-x-2 gap-y-1">
        <span className="font-display font-semibold text-heading">{nutrient.name}</span>
        {nutrient.subtitle && <Chip line>{nutrient.subtitle}</Chip>}
        <Chip tint={group.tint}>{nutrient.tags[0]}</Chip>
      </span>
      <span className="mt-1 block text-small text-soft">{getFirstSentence(nutrient.desc)}</span>
    </span>
    <ChevronRight size={18} className="text-faint" />
  </Row>
)

const getFirstSentence = (text: string) => text.slice(0, text.indexOf('。') + 1)

type NutrientSheetProps = { nutrient: Nutrient; group: NutrientGroup; onClose: () => void }

const NutrientSheet = ({ nutrient, group, onClose }: NutrientSheetProps) => (
  <Modal title={nutrient.name} closeLabel="关闭详情" onClose={onClose} footer={<Button onClick={onClose}>关闭</Button>}>
    <div style={tintStyle(group.tint)}>
      {nutrient.subtitle && <p className="text-(--tint) text-small">{nutrient.subtitle}</p>}
      <p className="mt-2 flex flex-wrap items-center gap-2">
        <group.icon size={20} className="text-(--tint)" />
        {nutrient.tags.map((tag) => (
          <Chip key={tag} tint={group.tint}>
            {tag}
          </Chip>
        ))}
      </p>
      <Panel as="p" kind="line" className="mt-4 border-line-strong">
        {nutrient.desc}
      </Panel>
    </div>
  </Modal>
)
