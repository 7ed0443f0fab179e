import { Bird, Moon, Salad, ShipWheel, Syringe } from 'lucide-react'
import { Facts } from '@/ui/Facts'
import { useToday } from '@/ui/hooks/useToday'
import { Chip } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import { Row, Rows, RowText } from '@/ui/rows'
import { AVATAR_SIZE } from '../ProfileAvatar'
import type { ChildProfile } from '../records/familyRecords'
import { describeAge } from './age'
import { RisingCurve, Seedlings } from './drawings'

const CARE_TOOLS = [
  { title: '疫苗接种提醒', note: 'Next: 未设置 (距今--天)', icon: Syringe },
  { title: '营养饮食中心', note: 'Personalized meal recommendations', icon: Salad },
  { title: '睡眠日志分析', note: 'Total today: 10h 15m', icon: Moon },
]

/** The growth centre of a small child: age and newest measurement. Everything else is a sample. */
export function GrowthStatusPage({ child }: { child: ChildProfile }) {
  const today = useToday()
  const [title, StageIcon] = child.currentStage === 'INFANT' ? ['雏鹰萌芽期', Bird] : ['快乐探索期', ShipWheel]
  // The list is sorted by day, newest first. Of the newest day, the last one added counts: it may correct the others.
  const newestDay = child.growthRecords[0]?.date
  const latest = child.growthRecords.findLast(({ date }) => date === newestDay)
  const note = latest?.isSample && <Chip>示例</Chip>
  return (
    <>
      <section>
        <Seedlings />
        <div className="mt-5 flex flex-wrap items-center gap-x-3 gap-y-1">
          <StageIcon size={20} className="flex-none text-faint" />
          <h3 className="font-display font-semibold text-title">{title}</h3>
          <Chip line>Active</Chip>
        </div>
        <p className="mt-1 text-faint text-label">Growth Status & Daily Briefing</p>
        <Facts
          size="title"
          className="mt-5"
          facts={[
            { name: '年龄 / Age', value: describeAge(child.birthDate, today) },
            { name: '能量 / Energy', value: '满格', note: <Chip>示例</Chip> },
          ]}
        />
      </section>
      <section className="mt-section">
        <SectionHead title="成长追踪监测">
          {/* The date shows whether the values are still up to date. */}
          {latest?.date && !latest.isSample && <span className="nums text-faint text-label">{latest.date} 测量</span>}
        </SectionHead>
        {/* 0 is the default of an invalid value. */}
        <Facts
          facts={[
            { name: '当前体重', value: latest?.weight_kg || '-', unit: 'kg', note },
            { name: '当前身高', value: latest?.height_cm || '-', unit: 'cm', note },
          ]}
        />
        {!latest && <p className="mt-3 text-small text-soft">在「配置管理」里记下身高和体重，这里就会显示最近一次。</p>}
        <figure className="mt-6">
          <RisingCurve />
          <figcaption className="mt-2">
            <Chip>示例</Chip>
          </figcaption>
        </figure>
      </section>
      <section className="mt-section">
        <SectionHead title="日常呵护工具">
          <Chip>示例</Chip>
        </SectionHead>
        <Rows as="ul">
          {CARE_TOOLS.map(({ title, note, icon: Icon }) => (
            <Row key={title} as="li">
              <Icon size={20} className="flex-none text-faint" />
              <RowText note={note}>{title}</RowText>
            </Row>
          ))}
        </Rows>
      </section>
      <section className="mt-section">
        <SectionHead title="安全顾问与支持">
          <Chip>示例</Chip>
        </SectionHead>
        <Row>
          <span
            aria-hidden
            className="grid flex-none place-items-center rounded-full border border-line-strong text-label text-soft"
            style={{ width: AVATAR_SIZE, height: AVATAR_SIZE }}
          >
            AI
          </span>
          <RowText note="24/7 Professional child care guidance">成长专家 AI</RowText>
        </Row>
      </section>
    </>
  )
}
