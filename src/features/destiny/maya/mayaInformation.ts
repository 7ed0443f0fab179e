import type { MayaBirth } from './birthReading'
import { getSealRelations } from './mayaCalendar'
import type { MayaDay } from './mayaDay'

export type MayaFocus = 'all' | 'today' | 'birth' | 'totem'

type ReadingFacts = { day: MayaDay; birth: MayaBirth; birthday: string; concern: string }

/**
 * The facts for the AI prompt. `all` omits the example chart, as it isn't the user's; `birth` and `totem` can't be
 * chosen without a valid birthday.
 */
export function describeForReading(focus: MayaFocus, { day, birth, birthday, concern }: ReadingFacts): string {
  const dayLine = describeDay(day)
  // A reading of the day is general: it considers neither the user's birth nor their concern.
  if (focus === 'today') return dayLine
  const birthLine = describeBirth(birth, birthday)
  const totemLine = describeTotems(birth)
  const parts = {
    all: birth.isExample ? [dayLine] : [dayLine, birthLine, totemLine],
    birth: [birthLine],
    totem: [totemLine],
  }
  // Without a concern, the prompt only has one empty line more.
  const trimmedConcern = concern.trim()
  return [...parts[focus], trimmedConcern && `用户关注点：${trimmedConcern}`].join('\n')
}

const describeDay = ({ kin, fullName, score, isPortal, seal }: MayaDay) =>
  `今日信息：KIN ${kin}，${fullName}；能量分数 ${score}/100${isPortal ? '（门户日）' : ''}；心灵启示：${seal.inspiration}`

const describeBirth = ({ kin, fullName, reading }: MayaBirth, birthday: string) => {
  const { strengths, challenges } = reading.personalTraits
  return `出生信息：生日 ${birthday}；出生KIN ${kin}，${fullName}；使命要点：${reading.lifePurpose.summary}；优势：${strengths.join('、')}；挑战：${challenges.join('、')}`
}

const describeTotems = ({ seal, sealIndex, traits }: MayaBirth) => {
  const { guide, support, challenge, push } = getSealRelations(sealIndex)
  return `图腾网络：主图腾 ${seal.name}；指引 ${guide.name}；支持 ${support.name}；挑战 ${challenge.name}；推动 ${push.name}；属性标签：${traits.join('、')}`
}
