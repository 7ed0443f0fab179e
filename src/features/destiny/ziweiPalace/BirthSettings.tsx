import { LongitudeField, TimeField } from '@/blocks/profile/BirthFields'
import type { BirthInput } from '@/services/profile/birthInput'
import { FieldPair, Switch } from '@/ui/fields'
import { Panel } from '@/ui/Panel'
import { LunarCalendar } from '@/utils/calendar/lunarCalendar'
import type { TrueSolarTime } from '@/utils/calendar/trueSolarTime'

type BirthSettingsProps = {
  input: BirthInput
  solar: TrueSolarTime | undefined
  onChange: (change: Partial<BirthInput>) => void
}

export function BirthSettings({ input, solar, onChange }: BirthSettingsProps) {
  return (
    <Panel as="section" className="mt-5 grid gap-5">
      <h2 className="font-display font-semibold text-heading">生辰与经度配置</h2>
      <FieldPair>
        <TimeField
          label="时"
          note={LunarCalendar.getShichen(input.hour).name}
          value={input.hour}
          count={24}
          onChange={(hour) => onChange({ hour })}
        />
        <TimeField label="分" value={input.minute} count={60} onChange={(minute) => onChange({ minute })} />
      </FieldPair>
      <LongitudeField label="出生地经度" value={input.longitude} onChange={(longitude) => onChange({ longitude })} />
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
