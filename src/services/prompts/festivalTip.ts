import { getMbti } from '../profile/mbti'
import type { KnownPerson } from '../profile/samplePerson'
import { getConstitutionName } from '../wellness/constitutions'
import { describeNickname } from './wording'

const MAX_POINTS = 6
const MAX_POINTS_PER_SECTION = 2

type FestivalOrTerm = {
  name: string
  isSolarTerm: boolean
  subtitle: string
  sections: readonly { title: string; items: readonly string[] }[]
}

export function buildFestivalTipPrompt(guide: FestivalOrTerm, person: KnownPerson): string {
  const points = guide.sections.flatMap(({ title, items }) =>
    items.slice(0, MAX_POINTS_PER_SECTION).map((item) => `${title}：${item}`),
  )
  const mbti = getMbti(person) || '未知'
  return `你是一位专业而温和的中文健康顾问。
节日/节气：${guide.isSolarTerm ? '节气' : '节日'}「${guide.name}」
主题：${guide.subtitle}
背景要点：
${points.slice(0, MAX_POINTS).join('\n')}
用户画像：昵称${describeNickname(person.nickname)}，体质${getConstitutionName(person.bodyType) || '未知'}，MBTI${mbti}。

请写一条“过节健康提示”：
1. 朴实、马上能做到，不用“胆经当令”一类术语。
2. 一到两句话，不超过 50 个汉字。
3. 只输出纯文本，不换行，不列点，不用表情符号。`
}
