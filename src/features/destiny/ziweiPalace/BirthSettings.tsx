import { ChevronDown, ChevronUp } from 'lucide-react'
import { useState } from 'react'
import { IconButton } from '@/ui/buttons'
import { NumberField, Switch, TextField } from '@/ui/fields'
import { Panel } from '@/ui/Panel'
import { LunarCalendar } from '@/utils/calendar/lunarCalendar'
import type { TrueSolarTime } from '@/utils/calendar/trueSolarTime'
import { mod } from '@/utils/numbers'
import { type BirthInput, readLongitudeField, readTimeField } from './birthInput'

type BirthSettingsProps = {
  input: BirthInput
  solar: TrueSolarTime | undefined
  onChange: (change: Partial<BirthInput>) => void
}

export function BirthSettings({ input, solar, onChange }: BirthSettingsProps) {
  const [longitude, setLongitude] = useState(String(input.longitude))
  return (
    <Panel as="section" className="mt-5 grid gap-5">
      <h2 className="font-display font-semibold text-heading">生辰与经度配置</h2>
      <div className="grid grid-cols-2 gap-x-5 gap-y-5 large-text:grid-cols-1">
        <TimeField
          label="时"
          note={LunarCalendar.getShichen(input.hour).name}
          value={input.hour}
          count={24}
          onChange={(hour) => onChange({ hour })}
        />
        <TimeField label="分" value={input.minute} count={60} onChange={(minute) => onChange({ minute })} />
      </div>
      <NumberField
        label="出生地经度"
        unit="°E"
        value={longitude}
        onChange={(text) => {
          setLongitude(text)
          onChange({ longitude: readLongitudeField(text) })
        }}
        onCommit={(text) => setLongitude(String(readLongitudeField(text)))}
      />
      <div>
        <div className="flex items-center justify-between gap-4">
          <span>真太阳时校准</span>
          <Switch
            label="真太阳时校准"
            checked={input.useTrueSolarTime}
            onChange={(useTrueSolarTime) => onChange({ useTrueSolarTime })}
          />
        </div>
        {solar && (
          <p className="nums flex flex-wrap gap-x-5 text-small text-soft">
            <span>正太阳时: {solar.formattedTime}</span>
            <span>修正: {solar.longitudeCorrectionMinutes.toFixed(1)}m</span>
          </p>
        )}
      </div>
    </Panel>
  )
}

type TimeFieldProps = {
  label: string
  note?: string
  value: number
  /** Hours of a day, minutes of an hour. */
  count: number
  onChange: (value: number) => void
}

const twoDigits = (value: number) => String(value).padStart(2, '0')

function TimeField({ label, note, value, count, onChange }: TimeFieldProps) {
  /** What is being typed, until the field is left. */
  const [typed, setTyped] = useState<string>()
  const step = (by: number) => {
    setTyped(undefined)
    onChange(mod(value + by, count))
  }
  return (
    <TextField
      label={label}
      note={note}
      inputMode="numeric"
      autoComplete="off"
      value={typed ?? twoDigits(value)}
      onChange={(text) => {
        setTyped(text)
        onChange(readTimeField(text, count - 1))
      }}
      onCommit={() => setTyped(undefined)}
      end={
        <span className="flex">
          <IconButton icon={ChevronDown} size={18} label={`${label}减一`} onClick={() => step(-1)} />
          <IconButton icon={ChevronUp} size={18} label={`${label}加一`} onClick={() => step(1)} />
        </span>
      }
    />
  )
}
