import { useState } from 'react'
import { MBTI_TYPES } from '@/services/catalogue/mbtiTypes'
import { Bullets } from '@/ui/Bullets'
import { Button, Buttons } from '@/ui/buttons'
import { Chips } from '@/ui/measures'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { EmptyState } from '@/ui/states'
import { darkened } from '@/utils/hues'
import { ResultHead } from '../ResultHead'
import { SampleResultNotice } from '../SampleResultNotice'
import { buildMbtiProfile, type MbtiTypeProfile } from './mbtiProfile'

type MbtiResultScreenProps = {
  mbtiType: string
  /** The user has no result yet, so `mbtiType` is an example. */
  isSample: boolean
  onBack: () => void
  onRetest: () => void
  onHome: () => void
}

/** Describes the user's type; the other 15 can be selected from a list. */
export function MbtiResultScreen({ mbtiType, isSample, onBack, onRetest, onHome }: MbtiResultScreenProps) {
  const [picked, setPicked] = useState({ shown: mbtiType, ownType: mbtiType })
  const [isListOpen, setIsListOpen] = useState(false)
  // If the user's own type changes, it is shown again.
  const shown = picked.ownType === mbtiType ? picked.shown : mbtiType
  const type = buildMbtiProfile(shown)
  return (
    <PageFrame
      title="MBTI 性格档案"
      onBack={onBack}
      fill
      actions={
        <Button small aria-expanded={isListOpen} onClick={() => setIsListOpen(!isListOpen)}>
          {isListOpen ? '关闭列表' : '查看其他'}
        </Button>
      }
    >
      {isListOpen && <TypeList shown={shown} onShow={(other) => setPicked({ shown: other, ownType: mbtiType })} />}
      {isSample && shown === mbtiType && <SampleResultNotice />}
      {type ? <TypeProfile {...type} /> : <EmptyState emblem="型" heading="没有找到这个类型" />}
      <Buttons className="mt-section">
        <Button onClick={onRetest}>重新测试</Button>
        <Button onClick={onHome}>返回首页</Button>
      </Buttons>
    </PageFrame>
  )
}

type TypeListProps = { shown: string; onShow: (type: string) => void }

const TypeList = ({ shown, onShow }: TypeListProps) => (
  <div role="group" aria-label="全部类型" className="mt-5 grid grid-cols-4 gap-2 large-text:grid-cols-2">
    {MBTI_TYPES.map(({ type, icon }) => (
      <button
        key={type}
        type="button"
        className="choice flex-col gap-0.5 px-0 py-2"
        aria-pressed={type === shown}
        onClick={() => onShow(type)}
      >
        <span aria-hidden>{icon}</span>
        {type}
      </button>
    ))}
  </div>
)

const TypeProfile = (type: MbtiTypeProfile) => (
  <>
    <ResultHead icon={type.icon} background={darkened(type.bgGradient)} title={type.type} note={type.name} />
    <p className="verse mt-5">{type.motto}</p>
    <p className="mt-4 flex flex-wrap gap-2">
      {type.tags.map((tag) => (
        // On the type's own colour at 13 % opacity (`20`).
        <span key={tag} className="chip text-paper" style={{ background: `${type.color}20` }}>
          #{tag}
        </span>
      ))}
    </p>

    <section className="mt-section">
      <SectionHead title="核心特质" />
      <p>{type.summary}</p>
      <ul className="mt-4 grid grid-cols-2 gap-x-4 gap-y-2 font-display text-heading">
        {type.traits.slice(0, 4).map((trait) => (
          <li key={trait}>{trait}</li>
        ))}
      </ul>
    </section>
    <div className="mt-section grid grid-cols-2 gap-6 large-text:grid-cols-1">
      <section>
        <SectionHead title="优势" />
        <Bullets lines={type.strengths.slice(0, 3)} />
      </section>
      <section>
        <SectionHead title="盲点" />
        <Bullets lines={type.weaknesses.slice(0, 3)} />
      </section>
    </div>
    <section className="mt-section">
      <SectionHead title="职业发展" />
      <Chips words={type.careerAdvice} />
      <p className="mt-4 text-small text-soft">💡 理想环境：{type.idealEnvironments.join('，')}</p>
    </section>
    <section className="mt-section">
      <SectionHead title="情感关系" />
      <p>{type.relationship}</p>
      <p className="mt-3 text-small text-soft">沟通风格：{type.communicationStyle}</p>
    </section>
  </>
)
