import { Bug, Languages, ShoppingBag, Swords, Trophy, Wrench } from 'lucide-react'
import { useLayoutEffect, useState } from 'react'
import { Button, Buttons } from '@/ui/buttons'
import { Facts } from '@/ui/Facts'
import { FeatureCard } from '@/ui/FeatureCard'
import { useBack } from '@/ui/hooks/backStack'
import { CricketBattleScreen } from './CricketBattleScreen'
import { Credits, CricketFrame } from './CricketFrame'
import { CricketGarageScreen } from './CricketGarageScreen'
import { CricketMarketScreen } from './CricketMarketScreen'
import { CricketScanScreen } from './CricketScanScreen'
import type { GamePhase } from './cricketRecords'
import { type BattleOutcome, POINTS_PER_LEVEL } from './cricketRules'
import {
  applyBattleReward,
  type BattleRewardResult,
  ensureDefaultEnvironment,
  initMockData,
  setGamePhase,
  setLanguage,
} from './cricketStore'
import { interpolate } from './cricketTexts'
import { useCricket } from './useCricket'

type BattleEnd = { outcome: BattleOutcome; reward: BattleRewardResult }

export function CyberCricketScreen({ onBack }: { onBack: () => void }) {
  const { gamePhase } = useCricket().game
  const [isReady, setIsReady] = useState(false)
  const [battleEnd, setBattleEnd] = useState<BattleEnd>()
  // Adds what a save lacks, such as a new player's starter cricket, before any screen reads it: the game may reopen in
  // the middle of a battle.
  useLayoutEffect(() => {
    ensureDefaultEnvironment()
    initMockData()
    setIsReady(true)
  }, [])
  const goTo = (phase: GamePhase) => {
    setBattleEnd(undefined)
    setGamePhase(phase)
  }
  const goToMenu = () => goTo('MENU')
  useBack(isReady && gamePhase !== 'MENU', () => {
    // A battle ends without the user, and always leads to its result and reward.
    if (gamePhase !== 'BATTLE') goToMenu()
  })

  if (!isReady) return null
  switch (gamePhase) {
    case 'SCANNING':
      return <CricketScanScreen onBack={goToMenu} onStartBattle={() => goTo('BATTLE')} />
    case 'BATTLE':
      return (
        <CricketBattleScreen
          onBattleEnd={(outcome) => {
            setBattleEnd({ outcome, reward: applyBattleReward(outcome) })
            setGamePhase('RESULT')
          }}
        />
      )
    case 'GARAGE':
      return <CricketGarageScreen onBack={goToMenu} />
    case 'MARKET':
      return <CricketMarketScreen onBack={goToMenu} />
    case 'RESULT':
      return <BattleResult end={battleEnd} onGo={goTo} />
    default:
      return <Menu onBack={onBack} onGo={goTo} />
  }
}

function Menu({ onBack, onGo }: { onBack: () => void; onGo: (phase: GamePhase) => void }) {
  const { game, texts } = useCricket()
  const isChinese = game.language === 'zh-CN'
  return (
    <CricketFrame
      title="CYBER_CRICKET"
      back={{ label: 'Back to Lobby', lang: 'en', iconOnly: true, onClick: onBack }}
      end={<Credits credits={game.credits} />}
    >
      <section className="my-auto py-8 text-center">
        <Bug size={40} className="[stroke-width:1] mx-auto mb-6 text-faint" />
        <h2 className="translate-y-0 font-display font-semibold text-day tracking-wider opacity-100 transition-[translate,opacity] duration-value ease-out-soft starting:translate-y-6 starting:opacity-0">
          {texts.TITLE_1}
          <br />
          {texts.TITLE_2}
        </h2>
        <p className="mt-5 text-small text-soft tracking-widest">{texts.SUBTITLE}</p>
        <Button kind="primary" icon={Swords} className="mt-8 w-full" onClick={() => onGo('SCANNING')}>
          {texts.ENTER_ARENA}
        </Button>
      </section>
      <div className="facts-grid">
        <FeatureCard
          icon={Wrench}
          title={texts.GARAGE}
          description={texts.GARAGE_DESC}
          gradient="mind"
          onClick={() => onGo('GARAGE')}
        />
        <FeatureCard
          icon={ShoppingBag}
          title={texts.BLACK_MARKET}
          description={texts.MARKET_DESC}
          gradient="body"
          onClick={() => onGo('MARKET')}
        />
        {/* There are no rankings: this card also opens the arena. */}
        <FeatureCard
          icon={Trophy}
          title={texts.LEAGUES}
          description={texts.LEAGUES_DESC}
          gradient="fate"
          onClick={() => onGo('SCANNING')}
        />
        <FeatureCard
          icon={Languages}
          title={texts.LANGUAGE}
          description={isChinese ? 'English' : '简体中文'}
          gradient="day"
          onClick={() => setLanguage(isChinese ? 'en' : 'zh-CN')}
        />
      </div>
    </CricketFrame>
  )
}

const STATUS_LINES: Record<BattleOutcome, string> = {
  WIN: 'Core meltdown confirmed. Continue to rear/repair for the next tier.',
  LOSS: 'Unit stability collapsed. Return to garage for repair and tuning.',
}

const RESULT_COLORS: Record<BattleOutcome, string> = { WIN: 'text-jade', LOSS: 'text-cinnabar' }

/** `end` is `undefined` after a restart, as the result of a battle isn't saved. */
function BattleResult({ end, onGo }: { end: BattleEnd | undefined; onGo: (phase: GamePhase) => void }) {
  const { texts } = useCricket()
  const heading = end ? interpolate(texts.BATTLE_FINISHED, { result: texts[end.outcome] }) : texts.BATTLE_OVER
  return (
    <CricketFrame title="CYBER_CRICKET">
      <section className="my-auto py-8 text-center">
        <h2 className={`font-display font-semibold text-figure ${end ? RESULT_COLORS[end.outcome] : ''}`}>{heading}</h2>
        {end && (
          <>
            <p className="mx-auto mt-4 max-w-[20rem] text-balance text-small text-soft" lang="en">
              {STATUS_LINES[end.outcome]}
            </p>
            <Facts
              className="mt-10"
              columns={3}
              facts={[
                { name: texts.XP_GAIN, value: `+${end.reward.xpGained}` },
                { name: texts.CREDITS_GAIN, value: `+${end.reward.creditsGained}` },
                { name: texts.POINTS_GAIN, value: `+${end.reward.levelUps * POINTS_PER_LEVEL}` },
              ]}
            />
          </>
        )}
        <Buttons className="mt-12">
          <Button onClick={() => onGo('MENU')}>{texts.BACK_TO_HUB}</Button>
          <Button onClick={() => onGo('GARAGE')}>{texts.GARAGE}</Button>
        </Buttons>
      </section>
    </CricketFrame>
  )
}
