import type { MayaBirth } from './birthReading'
import type { MayaDay } from './mayaDay'

export type MayaFocus = 'all' | 'today' | 'birth' | 'totem'

type Known = { day: MayaDay; birth: MayaBirth; birthday: string; concern: string }

/** The facts for the AI prompt. `all` omits the example chart, as it isn't the user's. */
export function describeForReading(focus: MayaFocus, { day, birth, birthday, concern }: Known): string {
  const dayLine = describeDay(day)
  if (focus === 'today') return dayLine
  const birthLine = describeBirth(birth, birthday)
  const totemLine = describeTotems(birth)
  const parts = {
    all: birth.isExample ? [dayLine] : [dayLine, birthLine, totemLine],
    birth: [birthLine],
    totem: [totemLine],
  }
  const wish = concern.trim()
  return [...parts[focus], wish && `用户关注点：${wish}`].join('\n')
}

const describeDay = ({ kin, fullName, score, isPortal, seal }: MayaDay) =>
  `今日信息：KIN ${kin}，${fullName}；能量分数 ${score}/100${isPortal ? '（门户日）' : ''}；心灵启示：${seal.inspiration}`

const describeBirth = ({ kin, fullName, reading }: MayaBirth, birthday: string) => {
  const { strengths, challenges } = reading.personalTraits
  return `出生信息：生日 ${birthday}；出生KIN ${kin}，${fullName}；使命要点：${reading.lifePurpose.summary}；优势：${strengths.join('、')}；挑战：${challenges.join('、')}`
}

const describeTotems = ({ network, traits }: MayaBirth) => {
  const [guide, own, challenge, support, push] = network.map(({ seal }) => seal.name)
  return `图腾网络：主图腾 ${own}；指引 ${guide}；支持 ${support}；挑战 ${challenge}；推动 ${push}；属性标签：${traits.join('、')}`
}
