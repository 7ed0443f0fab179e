import { object, string } from 'valibot'
import { CRYSTALS, type Crystal, findCrystal, nameCrystalChakras } from '../catalogue/crystals'
import type { KnownPerson } from '../profile/samplePerson'
import { CHAKRAS, hasChakraStatus, resolveChakraScores } from '../wellness/chakras'
import { TextOrEmpty } from './answerFields'
import { ask, askAndParse, askForText, parseJsonAs, standIn } from './answers'
import { describeNickname, EMERGENCY_INSTRUCTIONS } from './wording'

export type DailyEnergy = Readonly<Record<'physical' | 'mental' | 'emotional', number>>

/** The crystal that suits the user best, with its texts. */
export type AffinityPick = { crystal: Crystal; reason: string; ritual: string; affirmation: string }

const READING_MISSING = standIn('能量连接暂时中断，请深呼吸，让心灵回归平静。')

export const requestDailyReading = (person: KnownPerson, crystal: Crystal, energy: DailyEnergy) =>
  askForText(
    { prompt: buildCrystalReadingPrompt(person, crystal, energy), label: 'AI Crystal Reading Error:' },
    { empty: READING_MISSING, failed: READING_MISSING },
  )

export const buildCrystalReadingPrompt = (person: KnownPerson, crystal: Crystal, energy: DailyEnergy): string =>
  `你是一位温柔而有智慧的水晶疗愈师。

今日来访者信息：
- 昵称：${describeNickname(person.nickname, '访客')}
- 星座：${person.zodiac || '未知'}
- MBTI：${person.mbti || '未知'}
- 今日能量状态：体力${energy.physical}/脑力${energy.mental}/情绪${energy.emotional}

推荐水晶：${crystal.name}
- 对应脉轮：${nameCrystalChakras(crystal).join('、')}
- 能量属性：${crystal.energyAttributes.join('、')}
- 主要功效：${crystal.mainEffects.join('、')}

请为来访者提供：
1. 【心灵启示】（3-4句话）：借这颗水晶的能量谈谈今天，点出来访者此刻的功课或机会。
2. 【疗愈建议】（3条具体建议）：怎样把水晶的能量带进日常生活。
3. 【情绪净化】（1段简短的引导语）：带来访者放下负面情绪，字数控制在80字以内。

语气要求：
- 温暖、包容，让人感到被疗愈
- 不说教，只陪伴和引导
- 略带神秘，但不脱离现实
- 不要使用 markdown 标题符号`

const ADVICE_MISSING = standIn('抱歉，能量连接暂时中断，请稍后再试。')

export const requestCrystalAdvice = (person: KnownPerson, crystal: Crystal) =>
  askForText(
    { prompt: buildCrystalAdvicePrompt(person, crystal), label: 'AI Crystal Advice Error:' },
    { empty: ADVICE_MISSING, failed: ADVICE_MISSING },
  )

const buildCrystalAdvicePrompt = (person: KnownPerson, crystal: Crystal): string =>
  `你是“水晶疗愈助手”，请为用户提供简短日常建议（120字内）。
用户：${[person.nickname, person.zodiac, `MBTI=${person.mbti || '未知'}`].filter(Boolean).join('，')}
水晶：${crystal.name}
对应脉轮：${nameCrystalChakras(crystal).join('/')}
能量：${crystal.energyAttributes.join('、')}
功效：${crystal.mainEffects.join('、')}
请输出三段：为何适合、今日小仪式、一句肯定语。`

// --- the diary ------------------------------------------------------------------------------------------------------

type DiaryPage = { date: string; crystalId: string; beforeEmotion: string; afterEmotion: string; note: string }

export const requestDiaryGuidance = (page: DiaryPage) =>
  ask({ prompt: buildCrystalDiaryPrompt(page), label: 'AI Crystal Diary Error:' })

export function buildCrystalDiaryPrompt({ date, crystalId, beforeEmotion, afterEmotion, note }: DiaryPage): string {
  const crystal = findCrystal(crystalId)
  const attributes = crystal?.energyAttributes.join('/') ?? ''
  const chakras = crystal ? nameCrystalChakras(crystal).join('/') : ''
  return `我是“水晶心灵导师”。用户在${date}记录了水晶日记。

【日记内容】
- 使用水晶：${crystal?.name ?? '未知水晶'}
- 情绪转变：从“${beforeEmotion}”转向“${afterEmotion}”
- 心得备注：${note || '无'}

请结合该水晶的能量属性（${attributes}）与对应的脉轮（${chakras}），
为用户生成一段简短、空灵且具有启发性的心灵指引（120字以内）。

重点：
1. 肯定用户的情绪转化过程。
2. 强化水晶能量对潜意识的积极暗示。
3. 语气温柔、神秘、充满爱意。

${EMERGENCY_INSTRUCTIONS}`
}

// --- the affinity test ----------------------------------------------------------------------------------------------

const WEAK_CHAKRA_COUNT = 3

/** The lowest chakras in one line. */
export function summarizeWeakChakras(profile: Pick<KnownPerson, 'chakraStatus'>): string {
  if (!hasChakraStatus(profile)) return '暂无脉轮数据'
  const scores = resolveChakraScores(profile)
  return CHAKRAS.toSorted((a, b) => scores[a.id] - scores[b.id])
    .slice(0, WEAK_CHAKRA_COUNT)
    .map(({ id, name }) => `${name}:${scores[id]}`)
    .join('，')
}

const buildAffinityPrompt = (person: KnownPerson, feeling: string, firstSight: Crystal | undefined): string =>
  `你是水晶疗愈顾问。请根据用户当前状态从候选水晶中选出最适合的一种。

用户信息：
- 当前感受：${feeling}
- 第一眼直觉选择：${firstSight?.name ?? '未选择'}
- 脉轮状态摘要：${summarizeWeakChakras(person)}
- 星座：${person.zodiac || '未知'}
- MBTI：${person.mbti || '未知'}

候选水晶（必须从中选择 crystalId）：
${CRYSTALS.map(describeCandidate).join('\n')}

请输出严格 JSON（不要 markdown）：
{
  "crystalId": "候选中的id",
  "reason": "80字内推荐理由，需说明与感受+脉轮匹配",
  "ritual": "50字内可执行小仪式",
  "affirmation": "20字内肯定语"
}`

const describeCandidate = ({ id, name, chakraIds, energyAttributes, mainEffects }: Crystal) =>
  `- id=${id}, 名称=${name}, 脉轮=${chakraIds.join('/')}, 能量=${energyAttributes.join('/')}, 功效=${mainEffects.join('/')}`

const FENCED_JSON = /```json([\s\S]*?)```/i

/** Returns the content of a fenced JSON block, as the text around it may contain braces, too; else the whole answer. */
const extractJsonText = (answer: string) => FENCED_JSON.exec(answer)?.[1]?.trim() || answer

const parseAffinity = parseJsonAs(
  object({ crystalId: string(), reason: TextOrEmpty, ritual: TextOrEmpty, affirmation: TextOrEmpty }),
)

export function parseAffinityPick(answer: string): AffinityPick | null {
  const affinity = parseAffinity(extractJsonText(answer))
  const crystal = findCrystal(affinity?.crystalId)
  if (!affinity || !crystal) return null
  return {
    crystal,
    reason: affinity.reason || `${crystal.name}与你当前状态同频。`,
    ritual: affinity.ritual || `将${crystal.name}贴近心口，进行3次缓慢呼吸。`,
    affirmation: affinity.affirmation || '我允许合适的能量流入。',
  }
}

/**
 * Has the AI choose a crystal of the catalogue; `null` if there is no valid answer. `firstSight` is the crystal that
 * the user picked by intuition.
 */
export const chooseAffinityCrystal = (person: KnownPerson, feeling: string, firstSight: Crystal | undefined) =>
  askAndParse(
    { prompt: buildAffinityPrompt(person, feeling, firstSight), label: 'AI Crystal Error:' },
    parseAffinityPick,
  )
