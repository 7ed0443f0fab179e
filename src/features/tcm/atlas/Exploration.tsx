import { AiPanel } from '@/blocks/ai/AiPanel'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { type KnownPerson, withoutSamplePerson } from '@/services/profile/samplePerson'
import { generateConstitutionRegimen } from '@/services/prompts/constitutionRegimen'
import { normalizeConstitutionId } from '@/services/wellness/constitutions'
import { CONSTITUTION_TYPES, type ConstitutionType } from '@/services/wellness/constitutionTypes'
import { Chip } from '@/ui/measures'
import { Rows } from '@/ui/rows'
import { AtlasCard, type AtlasListProps, Quote } from './AtlasCard'

/** Traditional advice for the user, with links to further pages. */
export function Exploration({ profile, onOpen }: AtlasListProps) {
  const person = withoutSamplePerson(profile)
  const id = normalizeConstitutionId(person.bodyType)
  // An unknown type, as from an imported profile, counts as the first one: 平和质, the balanced type.
  const constitution = id ? (CONSTITUTION_TYPES.find((type) => type.id === id) ?? CONSTITUTION_TYPES[0]) : undefined
  return (
    <Rows>
      <AtlasCard title="器官节律养生 · 子午流注" note="根据时辰动态调整起居" onOpen={() => onOpen('organ_rhythm')}>
        <Tag>传统医学智慧</Tag>
        <Quote>子午流注认为，每日气血在十二经脉中循环往复。点击探索如何顺时养生。</Quote>
      </AtlasCard>
      <AtlasCard caption="Circadian Lab · 顺时实验" title="4-7-8 呼吸实验">
        <Tag>缓解智力波谷压力</Tag>
        <Quote>思路变慢、天气闷沉的日子，可以在午间试试 15 分钟“断电式冥想”。</Quote>
      </AtlasCard>
      <div className="py-5">
        {constitution && person.age ? (
          <RegimenTip person={person} age={person.age} constitution={constitution} />
        ) : (
          <>
            <p className="text-faint text-micro">Nutrient Mapping</p>
            <h3 className="font-display font-semibold text-heading">体质：{constitution?.name ?? '未设置'}</h3>
            <p className="mt-2 text-body text-soft">
              <LocalTip />
            </p>
          </>
        )}
      </div>
      <AtlasCard title="紫微命盘 · 命宫解码" onOpen={() => onOpen('ziwei_palace_page')}>
        <Quote>紫微斗数通过星曜入宫位，揭示人生十二个维度的先天能量态，助你认知自我潜能。</Quote>
      </AtlasCard>
      <AtlasCard
        title="36宫养生 · 辟卦周历"
        note="体系依据北宋邵雍所著《皇极经世》"
        onOpen={() => onOpen('sanliu_gong')}
      >
        <Tag>天人合一</Tag>
        <Quote>36宫×12辟卦养生体系，顺应节气节律调理脏腑，每日小周天导引，实现「三十六宫都是春」的身心和谐状态。</Quote>
      </AtlasCard>
    </Rows>
  )
}

const Tag = ({ children }: { children: string }) => (
  <span className="mt-2 block">
    <Chip>{children}</Chip>
  </span>
)

/** Shown while there is no tip from the AI. */
const LocalTip = () => (
  <>
    湿气偏重时，下午茶可以将<b className="underline underline-offset-4">咖啡</b>换成
    <b className="text-jade">陈皮白茶</b>以润肺祛湿。
  </>
)

type RegimenTipProps = { person: KnownPerson; age: number; constitution: ConstitutionType }

/** Not cached, so that the user gets a new tip each time the page opens. */
function RegimenTip({ person, age, constitution: { id, name, regimen } }: RegimenTipProps) {
  const reading = useAiAnswer({
    id: `life_atlas ${age} ${id}`,
    ask: () => generateConstitutionRegimen({ ...person, age, bodyType: name, regimen }),
    auto: true,
  })
  return (
    <AiPanel
      title={`体质：${name}`}
      subtitle="Nutrient Mapping"
      reading={reading}
      // Rendered by `draw` instead, as it has bold words.
      local=""
      waiting={`AI 正在分析您的${age}岁${name}调理方案...`}
      draw={(text, isLocal) => (isLocal ? <LocalTip /> : <p className="whitespace-pre-line">{text}</p>)}
    />
  )
}
