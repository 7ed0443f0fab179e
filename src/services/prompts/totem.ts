import { clampTotemScore, findTotems } from '../catalogue/totems'
import type { KnownPerson } from '../profile/samplePerson'
import { DEFAULT_TOTEM_RESULT } from '../profile/testResults'
import type { TotemGuardianResult } from '../profile/userProfile'
import { askForText, standIn } from './answers'

/** The totems of a result whose ids are valid: the report shows no others. */
function findKnownTotems(result: TotemGuardianResult) {
  const { animal, plant, ...resources } = findTotems(result)
  return { animal: animal!, plant: plant!, ...resources }
}

/** Interprets the pair of totems in a test result; never rejects. */
export function generateTotemAnalysis(person: KnownPerson, result: TotemGuardianResult): Promise<string> {
  const localReading = standIn(describeBalance(result))
  return askForText(
    { prompt: buildTotemReportPrompt(person, result), label: 'Failed to fetch totem analysis:' },
    { empty: localReading, failed: localReading },
  )
}

function describeBalance(result: TotemGuardianResult) {
  const { animal, plant } = findKnownTotems(result)
  return `你的组合是「${animal.name} × ${plant.name}」。
你在“${animal.energyTags[0]}”与“${plant.energyTags[0]}”之间寻找平衡。
最有效的做法：先建立一个小边界，再推进一个小行动。`
}

export function buildTotemReportPrompt(person: KnownPerson, result: TotemGuardianResult): string {
  const { animal, plant, symbol, crystals } = findKnownTotems(result)
  const { traits, emotions, expectations } = result.dimensionScores
  // Added for the default result itself, which screens pass while the user has none.
  const sampleNote = '（以上是示例：用户还没有测试。请说明这一点，不要当作用户本人的结果。）\n'
  return `你是中文“图腾守护顾问”，熟悉不同文化的象征，也懂心理学。请结构化地分析用户的图腾匹配，语气温和而具体，不故弄玄虚，不作医疗承诺，不使用表情符号。

用户：${person.nickname || person.realName || '朋友'}
参考画像：星座 ${person.zodiac || '未知'}，MBTI ${person.mbti || '未知'}

测试结果：
- 力量动物：${animal.name}
- 植物图腾：${plant.name}
- 维度雷达（0~100）：性格特质 ${clampTotemScore(traits)}；情绪卡点 ${clampTotemScore(emotions)}；核心期待 ${clampTotemScore(expectations)}
- 推荐水晶：${crystals.map(({ name }) => name).join('、') || '无'}
- 调频符号：${symbol?.name ?? '无'}
${result === DEFAULT_TOTEM_RESULT ? sampleNote : ''}
图腾资料：
力量动物关键词：${animal.energyTags.join('、')}
力量动物意义：${animal.meaning}
植物关键词：${plant.energyTags.join('、')}
植物意义：${plant.meaning}

输出结构：
1) 总览：一句话画像，不超过 26 字
2) 你当前的核心主题：3 个主题，每个 12~18 字
3) 力量动物解读：3 个优势，2 个阴影盲点
4) 植物图腾解读：3 个优势，2 个阴影盲点
5) 组合成长建议：3 条实际可做的行动建议
6) 守护水晶使用方案：每种水晶 2 行（怎么用、怎么戴）
7) 调频符号冥想：4~6 步，每步不超过 16 字
8) 今日一行动：1 个 10 分钟内能完成的行动`
}
