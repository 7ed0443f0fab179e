import { Check, Cpu, Footprints, Heart, Radar, Shield, Swords, Weight } from 'lucide-react'
import { useState } from 'react'
import { Button } from '@/ui/buttons'
import { Collapsible } from '@/ui/Collapsible'
import { Bar, Figure } from '@/ui/measures'
import { confirmDialog } from '@/ui/notices'
import { Panel } from '@/ui/Panel'
import { Row, Rows, RowText } from '@/ui/rows'
import { getColour, type Tint } from '@/ui/tint'
import { CatchDialog } from './CatchDialog'
import { CricketFrame } from './CricketFrame'
import { CricketInventory } from './CricketInventory'
import { SLOT_TEXTS, STAT_LABELS } from './cricketLabels'
import { CRICKET_SLOTS, type Cricket, type CricketSlot, type CricketStats } from './cricketRecords'
import {
  ATTRIBUTES,
  type AttributeStat,
  calculateCricketStats,
  localizeStarterPart,
  wouldBarCricket,
  xpToNextLevel,
} from './cricketRules'
import { getSelectedCricket, selectCricket, spendAttributePoint, unequipPart } from './cricketStore'
import { type CricketLanguage, interpolate } from './cricketTexts'
import { useCatch } from './useCatch'
import { useCricket } from './useCricket'

export function CricketGarageScreen({ onBack }: { onBack: () => void }) {
  const { game, texts } = useCricket()
  const [activeSlot, setActiveSlot] = useState<CricketSlot>('JAW')
  const cricket = getSelectedCricket(game) ?? game.myCrickets[0]
  if (!cricket) {
    return (
      <CricketFrame back={{ label: texts.BACK, onClick: onBack }}>
        <p className="my-auto text-center text-soft">{texts.NO_UNITS_MSG}</p>
      </CricketFrame>
    )
  }
  return (
    <CricketFrame title={texts.GARAGE} back={{ label: texts.BACK_TO_HUB, onClick: onBack }}>
      <div className="grid grid-cols-1 gap-section pt-6">
        <Units crickets={game.myCrickets} activeId={cricket.id} />
        <section>
          <ActiveUnit cricket={cricket} activeSlot={activeSlot} />
          <Upgrades cricket={cricket} />
          <Stats stats={calculateCricketStats(cricket)} />
          <Modules cricket={cricket} activeSlot={activeSlot} onChoose={setActiveSlot} />
        </section>
        <CricketInventory cricket={cricket} activeSlot={activeSlot} onEquip={setActiveSlot} />
      </div>
    </CricketFrame>
  )
}

function Units({ crickets, activeId }: { crickets: readonly Cricket[]; activeId: string }) {
  const { texts } = useCricket()
  const catching = useCatch()
  return (
    <>
      <Collapsible
        title={texts.MY_UNITS}
        end={
          <Button kind="link" icon={Radar} onClick={catching.open}>
            {texts.CATCH_CRICKET}
          </Button>
        }
      >
        <Rows as="ul">
          {crickets.map(({ id, name, level }) => {
            const isActive = id === activeId
            return (
              <li key={id}>
                <Row as="button" aria-pressed={isActive} onClick={() => selectCricket(id)}>
                  <RowText note={`LV.${level} | ${id}`}>
                    <span className={isActive ? 'text-paper' : 'text-soft'}>{name}</span>
                  </RowText>
                  {isActive && <Check size={18} className="text-(--accent)" />}
                </Row>
              </li>
            )
          })}
        </Rows>
      </Collapsible>
      {catching.isOpen && <CatchDialog {...catching} />}
    </>
  )
}

function ActiveUnit({ cricket, activeSlot }: { cricket: Cricket; activeSlot: CricketSlot }) {
  const { texts } = useCricket()
  const { id, name, level, exp } = cricket
  const needed = xpToNextLevel(level)
  return (
    <>
      <p className="text-faint text-label">{texts.ACTIVE_UNIT}</p>
      <h2 className="mt-1 font-display font-semibold text-figure">{name}</h2>
      <p className="nums mt-1 text-label text-soft">
        ID: {id} | LV.{level}
      </p>
      <p className="mt-5 mb-2 flex justify-between text-label text-soft">
        {texts.XP_LABEL}
        <span className="nums">
          {exp}/{needed}
        </span>
      </p>
      <Bar label={texts.XP_LABEL} percent={(exp / needed) * 100} tint="gold" />
      <p className="mt-5 flex justify-between gap-3 border-line border-y py-3 text-small">
        <span className="text-soft">{texts.ACTIVE_SLOT}</span>
        {texts[SLOT_TEXTS[activeSlot]]}
      </p>
    </>
  )
}

/** Asked before a point is spent that would bar the cricket from the tournament, as points can't be taken back. */
const BARRING_QUESTION: Record<CricketLanguage, Record<'title' | 'text' | 'cancel' | 'confirm', string>> = {
  'zh-CN': {
    title: '加上这一点，{name}就再也进不了赛场',
    text: '不装任何零件，它的{stat}也会超过赛事上限，而加点不能撤回。',
    cancel: '留着点数',
    confirm: '仍要加点',
  },
  en: {
    title: 'This point would bar {name} from the arena',
    text: 'Even without parts, its {stat} would exceed the limit, and a spent point cannot be taken back.',
    cancel: 'Keep the point',
    confirm: 'Spend it',
  },
}

function Upgrades({ cricket }: { cricket: Cricket }) {
  const { game, texts } = useCricket()
  const spend = async (stat: AttributeStat, label: string) => {
    const { title, text, ...buttons } = BARRING_QUESTION[game.language]
    const question = {
      ...buttons,
      title: interpolate(title, { name: cricket.name }),
      text: interpolate(text, { stat: label }),
      danger: true,
    }
    const isBarring = game.currentTournament && wouldBarCricket(cricket, stat, game.currentTournament)
    if (isBarring && !(await confirmDialog(question))) return
    spendAttributePoint(cricket.id, stat)
  }
  return (
    <Panel as="section" className="mt-6">
      <h3 className="flex flex-wrap justify-between gap-x-3 text-small">
        {texts.UPGRADE_PANEL}
        <span className="text-soft">
          {texts.AVAILABLE_POINTS}: {cricket.attributePoints}
        </span>
      </h3>
      <p className="mt-1 text-faint text-label">{texts.UPGRADE_HINT}</p>
      <div className="mt-4 grid grid-cols-3 gap-2 large-text:grid-cols-1">
        {(Object.keys(ATTRIBUTES) as AttributeStat[]).map((stat) => {
          const label = texts[ATTRIBUTES[stat].label]
          return (
            <UpgradeButton
              key={stat}
              label={label}
              disabled={cricket.attributePoints <= 0}
              onClick={() => spend(stat, label)}
            />
          )
        })}
      </div>
    </Panel>
  )
}

const UpgradeButton = ({ label, ...button }: { label: string; disabled: boolean; onClick: () => void }) => (
  <Button small className="px-2" {...button}>
    + {label}
  </Button>
)

type StatTileProps = { icon: typeof Heart; label: string; value: number; tone: Tint }

const StatTile = ({ icon: Icon, label, value, tone }: StatTileProps) => (
  <div className="py-3 text-center" style={{ color: getColour(tone) }}>
    <dt className="flex items-center justify-center gap-1.5 text-label">
      <Icon size={14} />
      <span className="text-faint">{label}</span>
    </dt>
    <Figure as="dd" size="figure" className="mt-1">
      {value}
    </Figure>
  </div>
)

const STAT_STYLES: Readonly<Record<keyof CricketStats, Pick<StatTileProps, 'icon' | 'tone'>>> = {
  hp: { icon: Heart, tone: 'jade' },
  attack: { icon: Swords, tone: 'accent-health' },
  defense: { icon: Shield, tone: 'azure' },
  speed: { icon: Footprints, tone: 'gold' },
  tflops: { icon: Cpu, tone: 'accent-leisure' },
  load: { icon: Weight, tone: 'accent-healing' },
}

const Stats = ({ stats }: { stats: CricketStats }) => (
  <dl className="mt-6 grid grid-cols-3 gap-px bg-line *:bg-ground large-text:grid-cols-2">
    {STAT_LABELS.map(({ stat, label }) => (
      <StatTile key={stat} label={label} value={stats[stat]} {...STAT_STYLES[stat]} />
    ))}
  </dl>
)

type ModulesProps = { cricket: Cricket; activeSlot: CricketSlot; onChoose: (slot: CricketSlot) => void }

function Modules({ cricket, activeSlot, onChoose }: ModulesProps) {
  const { game, texts } = useCricket()
  return (
    <>
      <h3 className="mt-8 mb-3 text-small">{texts.INSTALLED_MODULES}</h3>
      <ul className="grid grid-cols-2 gap-3 large-text:grid-cols-1">
        {CRICKET_SLOTS.map((slot) => {
          const fitted = cricket.equippedParts[slot]
          const part = fitted && localizeStarterPart(fitted, game.language)
          return (
            <li
              key={slot}
              className={`relative flex min-h-32 flex-col rounded-panel border p-3 ${slot === activeSlot ? 'border-(--accent)' : 'border-line'}`}
            >
              <button
                type="button"
                className="text-left text-faint text-label after:absolute after:inset-0"
                aria-pressed={slot === activeSlot}
                onClick={() => onChoose(slot)}
              >
                {texts[SLOT_TEXTS[slot]]}
              </button>
              {part ? (
                <>
                  <span className="mt-1 text-small">{part.name}</span>
                  <span className="nums mt-1 text-faint text-label">
                    TF {part.tflops} | L {part.load}
                  </span>
                  <Button
                    kind="link"
                    className="relative mt-auto -mb-2 justify-start self-start"
                    onClick={() => unequipPart(cricket.id, slot)}
                  >
                    {texts.EJECT}
                  </Button>
                </>
              ) : (
                <>
                  <span className="mt-1 text-small text-soft">{texts.EMPTY_SLOT}</span>
                  <span className="mt-1 text-faint text-label">{texts.SELECT_SLOT_HINT}</span>
                </>
              )}
            </li>
          )
        })}
      </ul>
    </>
  )
}
