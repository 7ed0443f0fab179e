import { CircleAlert, CircleCheck, Radar } from 'lucide-react'
import { useEffect, useState } from 'react'
import { Button } from '@/ui/buttons'
import { Bar } from '@/ui/measures'
import { Panel } from '@/ui/Panel'
import { ignoreSecondTap } from '@/ui/secondTap'
import type { Tint } from '@/ui/tint'
import { CricketFrame } from './CricketFrame'
import { CRICKET_SLOTS, type Cricket, type CricketPart } from './cricketRecords'
import type { ScanReport } from './cricketRules'
import { playClick, playError, playHover, playSuccess } from './cricketSound'
import { getScanReport, getSelectedCricket, unequipPart } from './cricketStore'
import { useCricket } from './useCricket'

export const CALIBRATION_MS = 1500

type CricketScanScreenProps = { onBack: () => void; onStartBattle: () => void }

/** Checks the selected cricket: the battle can start only if it is within the limits of the tournament. */
export function CricketScanScreen({ onBack, onStartBattle }: CricketScanScreenProps) {
  const { game, texts } = useCricket()
  const calibrating = useCalibration()
  const cricket = getSelectedCricket(game)
  const tournament = game.currentTournament
  const report = getScanReport(game)
  const getStartLabel = () => {
    if (calibrating) return texts.CALIBRATING
    return report.isPassed ? texts.LINK_START : texts.ACCESS_DENIED
  }
  return (
    <CricketFrame
      back={{ label: texts.ABORT, onClick: onBack }}
      end={<span className="px-3 text-faint text-label">{`${texts.SYSTEM_CHECK} // V.2.0.4`}</span>}
    >
      {!cricket || !tournament ? (
        <p className="my-auto text-center text-soft">{texts.LOADING}</p>
      ) : (
        <>
          <Panel
            as="section"
            kind="line"
            className="relative mt-5 scale-100 overflow-hidden opacity-100 transition-[scale,opacity] duration-move starting:scale-95 starting:opacity-0"
          >
            {calibrating && <i className="cricket-scan" />}
            <h1 className="flex items-center gap-2 font-display font-semibold text-title">
              <Radar size={20} className="text-soft" />
              {texts.SCANNING}: {tournament.tier}-TIER
            </h1>
            <p className="mt-1 text-small text-soft">
              {texts.TARGET}: {cricket.name} <span className="text-faint">[{cricket.id.toUpperCase()}]</span>
            </p>
            <Meter
              label={texts.TFLOPS_COMPUTE}
              total={report.totalTflops}
              limit={tournament.maxTflops}
              tint="accent-leisure"
            />
            <Meter label={texts.LOAD_CHASSIS} total={report.totalLoad} limit={tournament.maxLoad} tint="jade" />
          </Panel>
          <ReportLines report={report} />
          <h2 className="mt-6 mb-3 text-faint text-label">{texts.TAP_TO_UNINSTALL}</h2>
          <ul className="grid grid-cols-2 gap-3 large-text:grid-cols-1">
            {CRICKET_SLOTS.map((slot) => (
              <li key={slot} className="grid">
                <Module cricket={cricket} part={cricket.equippedParts[slot]} />
              </li>
            ))}
          </ul>
          <Button
            kind="primary"
            className="mt-8 w-full"
            disabled={calibrating || !report.isPassed}
            onClick={() => {
              onStartBattle()
              playHover()
            }}
          >
            {getStartLabel()}
          </Button>
        </>
      )}
    </CricketFrame>
  )
}

/** Returns `true` while the scan is running, and plays a sound for its result at the end. */
function useCalibration() {
  const [calibrating, setCalibrating] = useState(true)
  useEffect(() => {
    if (!calibrating) return
    const timer = setTimeout(() => {
      setCalibrating(false)
      if (getScanReport().isPassed) playSuccess()
      else playError()
    }, CALIBRATION_MS)
    return () => clearTimeout(timer)
  }, [calibrating])
  return calibrating
}

function Meter({ label, total, limit, tint }: { label: string; total: number; limit: number; tint: Tint }) {
  const isOver = total > limit
  return (
    <div className="mt-5">
      <p className="mb-2 flex flex-wrap items-baseline justify-between gap-x-3">
        <span className="text-label text-soft">{label}</span>
        <span className={`figure text-heading ${isOver ? 'animate-breathe text-cinnabar' : ''}`}>
          {total} / {limit}
        </span>
      </p>
      <Bar
        label={label}
        percent={(total / limit) * 100}
        tint={isOver ? 'cinnabar' : tint}
        className="[&>i]:starting:w-0"
      />
    </div>
  )
}

const LINE_DELAY_MS = 100

function ReportLines({ report: { isPassed, errors } }: { report: ScanReport }) {
  const { texts } = useCricket()
  if (isPassed) {
    return (
      <p role="status" className="mt-5 flex items-center gap-2 text-jade text-small">
        <CircleCheck size={18} />
        {texts.SYSTEM_OPTIMAL}
      </p>
    )
  }
  return (
    <ul aria-live="polite" className="mt-5 grid gap-2 text-cinnabar text-small">
      {errors.map((error, index) => (
        <li
          key={error}
          className="flex translate-x-0 gap-2 opacity-100 transition-[translate,opacity] duration-move starting:-translate-x-4 starting:opacity-0"
          style={{ transitionDelay: `${index * LINE_DELAY_MS}ms` }}
        >
          <CircleAlert size={18} className="mt-px" />
          {texts.ERROR_PREFIX}
          {error}
        </li>
      ))}
    </ul>
  )
}

function Module({ cricket, part }: { cricket: Cricket; part: CricketPart | null }) {
  const { texts } = useCricket()
  if (!part) {
    return (
      <span className="grid min-h-20 place-items-center rounded-panel border border-line-strong border-dashed text-faint text-label">
        {texts.EMPTY_SLOT}
      </span>
    )
  }
  return (
    <Panel
      as="button"
      className="group relative min-h-20 overflow-hidden p-4"
      onClick={() => {
        unequipPart(cricket.id, part.type)
        // If an error above disappears, another part moves up to this place, where a double tap would hit it.
        ignoreSecondTap()
        playClick()
      }}
    >
      <span className="block text-small">{part.name}</span>
      <span className="nums mt-1 flex gap-3 text-faint text-label">
        <span>{part.tflops}TF</span>
        <span>{part.load}Ld</span>
      </span>
      <span className="absolute inset-0 grid place-items-center bg-raised text-cinnabar text-small opacity-0 group-hover:opacity-100">
        {texts.UNINSTALL}
      </span>
    </Panel>
  )
}
