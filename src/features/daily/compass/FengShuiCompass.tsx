import { Compass, MapPin } from 'lucide-react'
import { useEffect, useRef, useState } from 'react'
import { getCurrentPosition, hasGeolocation } from '@/platform/geolocation'
import { Button } from '@/ui/buttons'
import { Facts } from '@/ui/Facts'
import { Chip, Figure } from '@/ui/measures'
import { PageFooter, PageFrame } from '@/ui/PageFrame'
import { clamp } from '@/utils/numbers'
import { CompassDial } from './CompassDial'
import { followHeading, nameDirection, requestCompass, turnTo } from './heading'

const UNKNOWN = '--'
/** Of the dial, in pixels. */
const DEFAULT_SIZE = 340
const MIN_SIZE = 280
const MAX_SIZE = 390

export function FengShuiCompass({ onBack }: { onBack: () => void }) {
  const position = usePosition()
  const { heading, rotation, state, unlock } = useHeading()
  const box = useRef<HTMLDivElement>(null)
  const size = useDialSize(box)
  // Some phones report 0 if they don't know the altitude.
  const altitude = position?.altitude ? `${Math.round(position.altitude)}m` : UNKNOWN
  const direction = heading === undefined ? { long: UNKNOWN, short: '' } : nameDirection(heading)
  return (
    <PageFrame
      title="风水罗盘"
      onBack={onBack}
      actions={
        <Chip>
          <MapPin size={12} />
          {position ? describePlace(position) : UNKNOWN}
        </Chip>
      }
    >
      <div className="flex items-end justify-between pt-6">
        <p>
          <Figure size="display">{direction.long}</Figure>
          <span className="ml-3 text-soft">{direction.short}</span>
        </p>
        <Figure as="p" size="display" className="nums">
          {heading === undefined ? UNKNOWN : `${Math.round(heading)}°`}
        </Figure>
      </div>
      <Facts
        size="title"
        className="mt-5 border-line border-y py-4"
        facts={[
          { name: '海拔', value: altitude },
          { name: '经度', value: position?.longitude.toFixed(4) ?? UNKNOWN },
          { name: '纬度', value: position?.latitude.toFixed(4) ?? UNKNOWN },
        ]}
      />
      <div ref={box} className="relative -mx-[12px] mt-8 grid place-items-center">
        <CompassDial size={size} rotation={rotation} />
        {state === 'locked' && (
          <Button small icon={Compass} className="absolute bg-ground" onClick={unlock}>
            轻触启用罗盘
          </Button>
        )}
        {NOTES[state] && (
          <p
            role="status"
            className="absolute max-w-60 rounded-control bg-ground px-4 py-2 text-center text-small text-soft"
          >
            {NOTES[state]}
          </p>
        )}
      </div>
      <PageFooter lines={['占断以梅花易数为本', '观物取象，以数明理，仅供文化学习参考']} />
    </PageFrame>
  )
}

type Position = Awaited<ReturnType<typeof getCurrentPosition>>

/** 116°E, 40°N */
function describePlace({ longitude, latitude }: Position): string {
  const longitudeText = `${Math.abs(Math.round(longitude))}°${longitude < 0 ? 'W' : 'E'}`
  const latitudeText = `${Math.abs(Math.round(latitude))}°${latitude < 0 ? 'S' : 'N'}`
  return `${longitudeText}, ${latitudeText}`
}

function usePosition() {
  const [position, setPosition] = useState<Position>()
  useEffect(() => {
    // If this fails, the page shows `UNKNOWN`.
    if (hasGeolocation()) getCurrentPosition().then(setPosition, () => {})
  }, [])
  return position
}

/** Phones without a compass send no events: after this time, the page says so. */
const FIRST_READING_TIMEOUT_MS = 2000

/** `locked`: the compass may be read only after a tap. `silent`: it has sent no reading so far. */
type CompassState = 'asking' | 'locked' | 'open' | 'silent' | 'denied'
const NOTES: Partial<Record<CompassState, string>> = {
  silent: '没有收到指南针的读数，请换一部带指南针的手机',
  denied: '没有方向权限，请在手机设置中允许后再打开',
}

function useHeading() {
  const [heading, setHeading] = useState<number>()
  const [rotation, setRotation] = useState(0)
  const [state, setState] = useState<CompassState>('asking')
  useEffect(() => {
    requestCompass().then(
      (allowed) => setState(allowed ? 'open' : 'locked'),
      () => setState('locked'),
    )
  }, [])
  // A silent compass may still send a late first reading.
  const isListening = state === 'open' || state === 'silent'
  useEffect(() => {
    if (!isListening) return
    const timer = setTimeout(() => setState('silent'), FIRST_READING_TIMEOUT_MS)
    const stop = followHeading((next) => {
      clearTimeout(timer)
      setState('open')
      setHeading(next)
      setRotation((current) => turnTo(current, next))
    })
    return () => {
      clearTimeout(timer)
      stop()
    }
  }, [isListening])
  const unlock = async () => {
    try {
      setState((await requestCompass()) ? 'open' : 'denied')
    } catch (error) {
      console.error('Compass permission error', error)
      setState('denied')
    }
  }
  return { heading, rotation, state, unlock }
}

function useDialSize(box: React.RefObject<HTMLDivElement | null>) {
  const [size, setSize] = useState(DEFAULT_SIZE)
  useEffect(() => {
    const observer = new ResizeObserver(([entry]) => {
      if (entry) setSize(clamp(Math.floor(entry.contentRect.width), MIN_SIZE, MAX_SIZE))
    })
    if (box.current) observer.observe(box.current)
    return () => observer.disconnect()
  }, [box])
  return size
}
