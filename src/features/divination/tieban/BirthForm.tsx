import { CorrectedField, LongitudeField, TimeField } from '@/blocks/profile/BirthFields'
import { type BirthInput, getSolarTime } from '@/services/profile/birthInput'
import { Button } from '@/ui/buttons'
import { FieldPair, Form, Switch } from '@/ui/fields'
import { PageFooter, SectionHead } from '@/ui/PageFrame'
import { LunarCalendar } from '@/utils/calendar/lunarCalendar'
import { usesChinaTime } from '@/utils/calendar/trueSolarTime'
import { readDateField, readYearField } from './tiebanReadings'

type BirthFormProps = { input: BirthInput; onChange: (input: BirthInput) => void; onStart: () => void }

export function BirthForm({ input, onChange, onStart }: BirthFormProps) {
  const { year, month, day, hour, minute, longitude, useTrueSolarTime } = input
  const edit = (change: Partial<BirthInput>) => onChange({ ...input, ...change })
  return (
    <>
      <div className="pt-8 text-center">
        <h2 className="font-display text-title">皇极起数</h2>
        <p className="mt-2 text-balance text-small text-soft">
          邵雍皇极经世，数演天命玄机。输入生辰八字，推演命定条文。
        </p>
      </div>
      <section className="mt-section">
        <SectionHead title="请输入生辰信息 (公历)" />
        <Form onSubmit={onStart}>
          <div className="grid grid-cols-3 gap-5 large-text:grid-cols-1">
            <CorrectedField label="年份" value={year} read={readYearField} onChange={(year) => edit({ year })} />
            <CorrectedField
              label="月份"
              value={month}
              read={(text) => readDateField(text, 12)}
              onChange={(month) => edit({ month })}
            />
            <CorrectedField
              label="日期"
              value={day}
              read={(text) => readDateField(text, 31)}
              onChange={(day) => edit({ day })}
            />
          </div>
          <fieldset>
            <legend className="mb-3 flex w-full flex-wrap justify-between gap-x-3 text-small text-soft">
              出生时间 ({usesChinaTime(longitude) ? '北京时间' : '当地时间'})
              <span className="text-gold">{LunarCalendar.getShichen(hour).name}</span>
            </legend>
            <FieldPair>
              <TimeField label="时" value={hour} count={24} onChange={(hour) => edit({ hour })} />
              <TimeField label="分" value={minute} count={60} onChange={(minute) => edit({ minute })} />
            </FieldPair>
          </fieldset>
          <LongitudeField
            label="出生地经度 (用于计算真太阳时)"
            value={longitude}
            onChange={(longitude) => edit({ longitude })}
          />
          <div>
            <div className="flex items-center justify-between gap-4">
              <span>
                启用真太阳时校准
                <span className="block text-label text-soft">基于经度修正天文时差</span>
              </span>
              <Switch
                label="启用真太阳时校准"
                checked={useTrueSolarTime}
                onChange={(useTrueSolarTime) => edit({ useTrueSolarTime })}
              />
            </div>
            <SolarTime input={input} />
          </div>
          <Button type="submit" kind="primary">
            开始皇极起数推演
          </Button>
        </Form>
      </section>
      <PageFooter
        lines={['注：本系统采用邵雍皇极经世算法模拟，结果仅供娱乐与参考。命运掌握在自己手中，积善之家必有余庆。']}
      />
    </>
  )
}

function SolarTime({ input }: { input: BirthInput }) {
  const solar = getSolarTime(input)
  if (!solar) return null
  return (
    <div className="mt-5 flex flex-wrap items-end justify-between gap-x-5 gap-y-2">
      <div className="text-label text-soft">
        <h3>真太阳时推演</h3>
        <p className="nums">修正: {solar.longitudeCorrectionMinutes.toFixed(1)} 分钟</p>
      </div>
      <p className="nums flex flex-wrap items-baseline gap-x-3">
        <span className="font-display text-figure">{solar.formattedTime}</span>
        <span className="text-label text-soft">
          ({solar.year}年{solar.month}月{solar.day}日)
        </span>
      </p>
    </div>
  )
}
