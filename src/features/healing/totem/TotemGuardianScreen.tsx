import { ChevronRight } from 'lucide-react'
import { useEffect, useMemo } from 'react'
import { writeDefaultText } from '@/platform/keyValueStore'
import { plainText } from '@/platform/storedValue'
import { findTotems, type Totem } from '@/services/catalogue/totems'
import type { UserProfile } from '@/services/profile/userProfile'
import { useStored } from '@/ui/hooks/useStored'
import { useToday } from '@/ui/hooks/useToday'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { Panel } from '@/ui/Panel'
import { Row, Rows, RowText } from '@/ui/rows'
import { EmptyState } from '@/ui/states'
import { TickMark } from '@/ui/Tick'
import { getTaskKey, pickTotemDailyTask, pickTotemGuardSentence, saveTaskDone } from './guardianDay'
import { TotemCrystalIcon, TotemIcon, TotemSymbolIcon } from './TotemIcons'

type TotemGuardianScreenProps = {
  profile: UserProfile
  onBack: () => void
  onNavigate: (id: 'totem_guardian_test' | 'totem_guardian_result') => void
}

/** The user's totems, with a sentence and a task for today. */
export function TotemGuardianScreen({ profile, onBack, onNavigate }: TotemGuardianScreenProps) {
  const today = useToday()
  const { totemGuardian } = profile
  const { animal, plant, symbol, crystals } = findTotems(totemGuardian)
  const [crystal] = crystals
  // Also `true` for a result with unknown totems: its report says that it can't be read.
  const hasResult = Boolean(totemGuardian?.animalId && totemGuardian.plantId)
  const openTest = () => onNavigate('totem_guardian_test')
  return (
    <PageFrame title="图腾守护" onBack={onBack} fill>
      <section className="mt-6">
        <SectionHead title="我的图腾守护" subtitle="Totem Guardian" />
        {animal && plant ? (
          <>
            <div className="grid grid-cols-2 gap-6 large-text:grid-cols-1">
              <TotemTile label="力量动物" totem={animal} />
              <TotemTile label="植物守护" totem={plant} />
            </div>
            <div className="mt-6 grid grid-cols-2 gap-6 large-text:grid-cols-1">
              {crystal && (
                <Resource label="核心水晶" name={crystal.name}>
                  <TotemCrystalIcon {...crystal} className="-ml-2 size-10" />
                </Resource>
              )}
              {symbol && (
                <Resource label="调频符号" name={symbol.name}>
                  <TotemSymbolIcon id={symbol.id} className="-ml-2 size-10 text-soft" />
                </Resource>
              )}
            </div>
          </>
        ) : (
          <EmptyState emblem="灵" heading="尚未生成你的图腾画像" text="完成测试后将自动保存到全局用户配置。" />
        )}
        <p className="mt-6 text-small text-soft">
          通过 10 道题识别你的力量动物与植物守护图腾，并为你匹配水晶与调频符号。
        </p>
      </section>

      <section className="mt-section">
        <SectionHead title="每日守护" />
        <p className="font-display text-heading leading-relaxed">
          {pickTotemGuardSentence(today, animal && plant && { animalId: animal.id, plantId: plant.id })}
        </p>
      </section>

      <div className="mt-section grid grid-cols-2 gap-3 large-text:grid-cols-1">
        <LinkCard title="开始测试" text="匹配我的图腾" action="进入问卷" onOpen={openTest} />
        {hasResult ? (
          <LinkCard
            title="查看报告"
            text="守护资源推荐"
            action="查看结果"
            onOpen={() => onNavigate('totem_guardian_result')}
          />
        ) : (
          <LinkCard title="尚未生成" text="先完成测试" action="去测试" onOpen={openTest} />
        )}
      </div>

      <DailyTask today={today} plantId={plant?.id} />

      <section className="mt-section">
        <SectionHead title="温柔提醒" />
        <p className="text-small text-soft leading-relaxed">
          图腾守护用于自我觉察与情绪照护的启发式参考，不替代医疗/心理诊断。你可以把它当作一张“行动的提示卡”。
        </p>
      </section>
    </PageFrame>
  )
}

const TILE_TAGS: Readonly<Record<string, readonly string[]>> = {
  bear: ['力量', '内省', '勇气'],
  cedar: ['扎根', '长青', '净化'],
}

const TotemTile = ({ label, totem }: { label: string; totem: Totem }) => (
  <div>
    <TotemIcon id={totem.id} fallback={totem.icon} className="-ml-2 size-16 text-[3rem]" />
    <p className="mt-3 text-faint text-label">{label}</p>
    <p className="font-display font-semibold text-display">{totem.name}</p>
    <p className="mt-2 text-label text-soft">{(TILE_TAGS[totem.id] ?? totem.energyTags.slice(0, 3)).join(' · ')}</p>
  </div>
)

const Resource = ({ label, name, children }: { label: string; name: string; children: React.ReactNode }) => (
  <div className="flex items-center gap-3">
    {children}
    <p>
      <span className="block text-faint text-label">{label}</span>
      {name}
    </p>
  </div>
)

type LinkCardProps = { title: string; text: string; action: string; onOpen: () => void }

const LinkCard = ({ title, text, action, onOpen }: LinkCardProps) => (
  <Panel as="button" className="text-left" onClick={onOpen}>
    <span className="block font-display font-semibold text-heading">{title}</span>
    <span className="mt-1 block text-small text-soft">{text}</span>
    <span className="mt-4 flex items-center gap-1 text-small">
      {action} <ChevronRight size={16} className="text-faint" />
    </span>
  </Panel>
)

function DailyTask({ today, plantId }: { today: string; plantId: string | undefined }) {
  const { title, action, duration } = pickTotemDailyTask(today, plantId)
  const key = getTaskKey(today)
  const flag = useStored(useMemo(() => plainText(key), [key]))
  const isDone = flag === 'true'
  useEffect(() => {
    if (flag !== 'true' && flag !== 'false') writeDefaultText(key, 'false')
  }, [key, flag])
  return (
    <section className="mt-section">
      <SectionHead title="能量任务" />
      <Rows>
        <Row as="button" aria-pressed={isDone} onClick={() => void saveTaskDone(today, !isDone)}>
          <TickMark isDone={isDone} />
          <RowText
            note={
              <>
                {action}
                <span className="block">建议时长：{duration}</span>
              </>
            }
          >
            {title}
          </RowText>
          <span className={`text-label ${isDone ? 'text-jade' : 'text-soft'}`}>{isDone ? '已完成' : '标记完成'}</span>
        </Row>
      </Rows>
    </section>
  )
}
