import { Pencil, RotateCcw } from 'lucide-react'
import { useEffect, useState } from 'react'
import { changeConstitutionScore, changeConstitutionType } from '@/services/profile/testResults'
import type { UserProfile } from '@/services/profile/userProfile'
import { Button, IconButton } from '@/ui/buttons'
import { Modal } from '@/ui/Modal'
import { Chip, Figure, Ring } from '@/ui/measures'
import { NamedText } from '@/ui/NamedText'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { Row, Rows, RowText } from '@/ui/rows'
import { getScoreTint } from '@/ui/tint'
import { ConstitutionEditor } from './ConstitutionEditor'
import { ConstitutionScoreRow } from './ConstitutionScoreRow'
import { type RatedType, readConstitution } from './constitutionResult'

type ConstitutionResultScreenProps = { profile: UserProfile; onBack: () => void; onRetest: () => void }

export function ConstitutionResultScreen({ profile, onBack, onRetest }: ConstitutionResultScreenProps) {
  const constitution = readConstitution(profile)
  const { mainId, main, secondary, score, byPoints } = constitution
  const [isEditing, setIsEditing] = useState(false)
  const [openId, setOpenId] = useState<string>()

  const hasScore = profile.bodyConstitutionScore !== undefined
  // Other screens read the score from the profile, so a missing one is saved there.
  useEffect(() => {
    if (!hasScore) changeConstitutionScore(score)
  }, [hasScore, score])

  return (
    <PageFrame
      title="体质辨识结果"
      onBack={onBack}
      fill
      actions={
        <>
          <IconButton icon={Pencil} label="编辑体质与评分" onClick={() => setIsEditing(true)} />
          <IconButton icon={RotateCcw} label="重新测试" onClick={onRetest} />
        </>
      }
    >
      <Summary {...constitution} />
      <SecondaryType
        secondary={secondary}
        others={byPoints.filter(({ id }) => id !== mainId && id !== secondary?.id)}
        onChange={(id) => changeConstitutionType(mainId, id)}
      />
      <section className="mt-section">
        <SectionHead title="体质得分概览" />
        <Rows as="ul">
          {byPoints.map((type) => (
            <ConstitutionScoreRow
              key={type.id}
              type={type}
              isMain={type.id === mainId}
              isOpen={type.id === openId}
              onToggle={() => setOpenId(type.id === openId ? undefined : type.id)}
              onMakeMain={() => changeConstitutionType(type.id, type === secondary ? undefined : secondary?.id)}
            />
          ))}
        </Rows>
      </section>
      {isEditing && (
        <ConstitutionEditor
          main={main.id}
          secondary={secondary?.id}
          score={score}
          onClose={() => setIsEditing(false)}
        />
      )}
    </PageFrame>
  )
}

const Points = ({ children }: { children: number }) => (
  <span className="nums ml-2 whitespace-nowrap font-normal font-sans text-small text-soft">{children}分</span>
)

const Summary = ({ main, secondary, isChosen, score }: ReturnType<typeof readConstitution>) => (
  <section className="mt-6">
    <div className="flex flex-wrap items-center justify-between gap-4">
      <div>
        <p className="flex flex-wrap gap-2">
          <Chip>主体质</Chip>
          {secondary && <Chip>次体质</Chip>}
          {isChosen && <Chip tint="azure">用户自选</Chip>}
        </p>
        <h2 className="mt-4 font-display font-semibold text-display">
          {main.name}
          <Points>{main.points}</Points>
        </h2>
        {secondary && (
          <p className="mt-3 font-display text-heading text-soft">
            + {secondary.name}
            <Points>{secondary.points}</Points>
          </p>
        )}
      </div>
      <Ring percent={score} tint={getScoreTint(score)} size={96}>
        <Figure size="figure">{score}</Figure>
        <span className="text-faint text-label">/100</span>
      </Ring>
    </div>
    <p className="mt-6 text-body">{main.desc}</p>
    <dl className="mt-6 grid gap-5 border-line border-y py-5">
      <NamedText name="典型表现" className="text-soft">
        {main.symptoms}
      </NamedText>
      <NamedText name="调理口诀">
        <span className="verse">{main.regimen}</span>
      </NamedText>
    </dl>
  </section>
)

type SecondaryTypeProps = {
  secondary: RatedType | undefined
  /** The types that can be added. */
  others: readonly RatedType[]
  onChange: (id: string | undefined) => void
}

function SecondaryType({ secondary, others, onChange }: SecondaryTypeProps) {
  const [isChoosing, setIsChoosing] = useState(false)
  return (
    <section className="mt-section">
      <SectionHead title="次体质管理">
        {secondary ? (
          <Button kind="link" onClick={() => onChange(undefined)}>
            移除
          </Button>
        ) : (
          <Button kind="link" onClick={() => setIsChoosing(true)}>
            添加
          </Button>
        )}
      </SectionHead>
      {secondary ? (
        <>
          <h3>
            {secondary.name}
            <Points>{secondary.points}</Points>
          </h3>
          <p className="mt-1 text-small text-soft">{secondary.desc}</p>
        </>
      ) : (
        <p className="text-small text-soft">可添加一个次要体质类型，系统会综合两个体质给出更精准的建议。</p>
      )}
      {isChoosing && (
        <Modal title="选择次体质" onClose={() => setIsChoosing(false)}>
          <Rows>
            {others.map(({ id, name, points }) => (
              <Row
                as="button"
                key={id}
                onClick={() => {
                  onChange(id)
                  setIsChoosing(false)
                }}
              >
                <RowText>{name}</RowText>
                <Points>{points}</Points>
              </Row>
            ))}
          </Rows>
        </Modal>
      )}
    </section>
  )
}
