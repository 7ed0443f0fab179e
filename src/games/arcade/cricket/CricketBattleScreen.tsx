import { Bot, Bug, Zap } from 'lucide-react'
import { useEffect, useEffectEvent, useState } from 'react'
import { whenPressed } from '@/services/games/whenPressed'
import { useStored } from '@/ui/hooks/useStored'
import { Bar, Figure } from '@/ui/measures'
import type { Tint } from '@/ui/tint'
import { observable } from '@/utils/observable'
import { CricketFrame } from './CricketFrame'
import {
  COUNTDOWN_STEP_MS,
  type CricketBattle,
  countDown,
  fightTurn,
  OVERLOAD_VOLTAGE,
  overclock,
  startBattle,
  TURN_MS,
} from './cricketBattle'
import type { Cricket } from './cricketRecords'
import { type BattleOutcome, calculateCricketStats } from './cricketRules'
import { playAttack, playClick, playHit } from './cricketSound'
import { getSelectedCricket } from './cricketStore'
import { useCricket } from './useCricket'

type BattleProps = { onBattleEnd: (outcome: BattleOutcome) => void }

export function CricketBattleScreen({ onBattleEnd }: BattleProps) {
  const { game } = useCricket()
  const cricket = getSelectedCricket(game)
  const tier = game.currentTournament?.tier
  return cricket && tier !== undefined && <Battle cricket={cricket} tier={tier} onBattleEnd={onBattleEnd} />
}

function Battle({ cricket, tier, onBattleEnd }: BattleProps & { cricket: Cricket; tier: string }) {
  const { texts } = useCricket()
  const { battle, onOverclock } = useBattle(cricket, tier, onBattleEnd)
  const { enemy } = battle
  return (
    <CricketFrame>
      <div className="flex items-start justify-between gap-3 pt-5">
        <Fighter icon={Bug} role={texts.PLAYER_UNIT} name={cricket.name} />
        <span className="font-display text-figure text-soft">VS</span>
        <Fighter icon={Bot} role={texts.ENEMY_TARGET} name={enemy.name} right />
      </div>
      <div className="relative mt-6 grid flex-1 grid-cols-1 *:[grid-area:1/1]">
        <Arena battle={battle} />
        {battle.phase === 'PREP' && <Preparation battle={battle} onOverclock={onOverclock} />}
      </div>
      <section className="mt-6 min-h-36" aria-label={texts.BATTLE_LOG}>
        <h2 className="text-faint text-label">{texts.BATTLE_LOG}</h2>
        <ol className="mt-2 grid gap-1 text-small text-soft" aria-live="polite">
          {battle.log.map(({ key, text }) => (
            <li
              key={key}
              className="translate-x-0 opacity-100 transition-[translate,opacity] duration-move first:text-paper starting:-translate-x-4 starting:opacity-0"
            >
              &gt; {text}
            </li>
          ))}
        </ol>
      </section>
    </CricketFrame>
  )
}

/** Runs a battle: first a countdown in seconds, then one turn after the other. */
function useBattle(cricket: Cricket, tier: string, onBattleEnd: BattleProps['onBattleEnd']) {
  const { language } = useCricket().game
  const [storedBattle] = useState(() =>
    observable(startBattle(calculateCricketStats(cricket), tier, language, Math.random)),
  )
  const battle = useStored(storedBattle)
  const { phase } = battle

  const fight = useEffectEvent(() => {
    const before = storedBattle.read()
    const after = fightTurn(before, calculateCricketStats(cricket), language)
    // The timer may fire once more after the last turn. The outcome must be reported only once, as it earns a reward.
    if (after === before) return
    storedBattle.change(() => after)
    if (after.turn > before.turn) playAttack()
    if (after.hp < before.hp) playHit()
    if (after.outcome) onBattleEnd(after.outcome)
  })
  useEffect(() => {
    if (phase === 'END') return
    const timer =
      phase === 'PREP'
        ? setInterval(() => storedBattle.change(countDown), COUNTDOWN_STEP_MS)
        : setInterval(() => fight(), TURN_MS)
    return () => clearInterval(timer)
  }, [storedBattle, phase])

  const onOverclock = () => {
    playClick()
    storedBattle.change(overclock)
  }
  return { battle, onOverclock }
}

type FighterProps = { icon: typeof Bug; role: string; name: string; right?: boolean }

const Fighter = ({ icon: Icon, role, name, right }: FighterProps) => (
  <div className={`min-w-0 flex-1 ${right ? 'text-right' : ''}`}>
    <p className={`flex items-center gap-1.5 text-faint text-label ${right ? 'flex-row-reverse' : ''}`}>
      <Icon size={16} />
      {role}
    </p>
    <p className="mt-1 font-display font-semibold text-heading">{name}</p>
  </div>
)

function Arena({ battle: { phase, turn, hp, maxHp, enemy } }: { battle: CricketBattle }) {
  const { texts } = useCricket()
  return (
    <div className={`flex flex-col justify-between gap-4 ${phase === 'PREP' ? 'invisible' : ''}`}>
      <Integrity label={texts.HP_INTEGRITY} hp={enemy.hp} maxHp={enemy.maxHp} tint="cinnabar" />
      <div className="relative grid min-h-40 flex-1 place-items-center">
        <ArenaSign fighting={phase === 'COMBAT'} />
        {turn > 0 && (
          <span key={turn} className="cricket-cry absolute font-display font-semibold text-display">
            {texts.FIGHT}
          </span>
        )}
      </div>
      <Integrity label={texts.HP_INTEGRITY} hp={hp} maxHp={maxHp} tint="accent-leisure" isMirrored />
    </div>
  )
}

const ArenaSign = ({ fighting }: { fighting: boolean }) => (
  <Bug size={112} className={`text-line-strong [stroke-width:0.5] ${fighting ? 'cricket-sway' : ''}`} />
)

type IntegrityProps = { label: string; hp: number; maxHp: number; tint: Tint; isMirrored?: boolean }

const Integrity = ({ label, hp, maxHp, tint, isMirrored }: IntegrityProps) => (
  <div>
    <p className={`mb-2 flex items-baseline justify-between ${isMirrored ? 'flex-row-reverse' : ''}`}>
      <span className="text-label text-soft">{label}</span>
      <span className="figure text-heading">
        {hp}/{maxHp}
      </span>
    </p>
    <Bar
      label={label}
      percent={maxHp > 0 ? (hp / maxHp) * 100 : 0}
      tint={tint}
      className={isMirrored ? '-scale-x-100' : ''}
    />
  </div>
)

function Preparation({
  battle: { countdown, voltage },
  onOverclock,
}: {
  battle: CricketBattle
  onOverclock: () => void
}) {
  const { texts } = useCricket()
  const isOverloaded = voltage > OVERLOAD_VOLTAGE
  return (
    <section className="z-10 flex flex-col items-center justify-center gap-4 py-4 text-center">
      <h2 className="animate-breathe font-display font-semibold text-title tracking-wider">{texts.PREPARE}</h2>
      <Figure size="day">{countdown}</Figure>
      <button
        type="button"
        className="grid aspect-square w-40 large-text:w-[200px] touch-manipulation place-content-center justify-items-center gap-2 rounded-full border border-line-strong bg-surface p-4 text-small transition-transform duration-press active:scale-95"
        {...whenPressed(onOverclock)}
      >
        <Zap size={40} className="text-gold" />
        {texts.TAP_TO_OVERCLOCK}
      </button>
      <div className="w-full">
        <p className="mb-2 flex justify-between text-label text-soft">
          {texts.VOLTAGE}
          <span className="nums">{voltage}%</span>
        </p>
        <Bar label={texts.VOLTAGE} percent={voltage} tint={isOverloaded ? 'cinnabar' : 'ochre'} />
        <p role="status" className="mt-2 min-h-5 animate-breathe text-cinnabar text-small">
          {isOverloaded && texts.WARNING_OVERLOAD}
        </p>
      </div>
    </section>
  )
}
