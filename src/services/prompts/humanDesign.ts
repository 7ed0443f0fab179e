import type { KnownPerson } from '../profile/samplePerson'
import { askForText, standIn } from './answers'
import { describeGender, describeNickname } from './wording'

export const HUMAN_DESIGN_TYPE_NOTES: Readonly<Record<string, string>> = {
  显示者: '发起型能量场，善于开创与启动，需要 informing 他人以减少阻力',
  生产者: '回应型能量场，荐骨有持续动力，等待回应后全力以赴',
  显示生产者: '混合型能量场，既有发起力又有持续动力，需平衡冲动与回应',
  投射者: '引导型能量场，善于管理与指导，需要被邀请才能发挥',
  反映者: '镜子型能量场，反映环境与人群状态，需要时间与空间做决定',
}

export const HUMAN_DESIGN_AUTHORITY_NOTES: Readonly<Record<string, string>> = {
  情绪权威: '情绪清明时做决定，给自己时间经历情绪波峰波谷',
  荐骨权威: '听从身体内在声音，用"嗯哼"或"嗯"感受回应',
  直觉权威: '当下即刻的直觉反应，相信第一时间的身体感知',
  意志力权威: '听从内心真正渴望，不为证明而做',
  自我权威: '投射者专属，听从自我声音，表达真实想法',
  环境权威: '反映者专属，在不同环境中感受自己的变化',
}

/** Other common names of types and authorities. */
const OTHER_NAMES: Readonly<Record<string, string>> = { 投影者: '投射者', 脾脏权威: '直觉权威' }

export type HumanDesignData = {
  type: string
  strategy: string
  authority: string
  definition: string
  role: string
  cross: string
}

const STAND_INS = {
  empty: standIn('你是一个独特的存在，请遵循你的策略与权威。'),
  failed: standIn('人类图能量采集受阻，请翻阅专业书籍深度了解。'),
}

export const generateHumanDesignReading = ({ profile, hdData }: { profile: KnownPerson; hdData: HumanDesignData }) =>
  askForText({ prompt: buildHumanDesignPrompt(profile, hdData), label: 'AI Human Design Error:' }, STAND_INS)

/** Finds the note on a term, which may be followed by its English name: 投影者 (Projector) */
function findNote(notes: Readonly<Record<string, string>>, term: string) {
  const name = term.replace(/\s*[(（].*/, '').trim()
  return notes[OTHER_NAMES[name] ?? name]
}

const buildHumanDesignPrompt = (
  profile: KnownPerson,
  { type, strategy, authority, definition, role, cross }: HumanDesignData,
) =>
  `你是一位资深的人类设计(Human Design)分析师，善于帮助人们理解自己的能量蓝图，活出真实自我。

【用户档案】
姓名：${describeNickname(profile.nickname)}
性别：${describeGender(profile.gender, '未知')}
年龄：${profile.age ? `${profile.age}岁` : '未知'}

【人类图核心信息】
能量类型：${type}（${findNote(HUMAN_DESIGN_TYPE_NOTES, type) ?? '独特的能量运作方式'}）
人生策略：${strategy}
内在权威：${authority}（${findNote(HUMAN_DESIGN_AUTHORITY_NOTES, authority) ?? '独特的决策方式'}）
定义类型：${definition}
人生角色：${role}
轮回交叉：${cross}

【解读要求】
1. 能量类型：这种能量场如何运作，在日常生活里意味着什么，3 到 4 句。
2. 内在权威：怎样依靠它做决定，举出具体场景。
3. 人生角色：这个角色的特质，以及与人相处时的潜能。
4. 日常练习：给出 3 个在生活中实践策略与权威的方法。
5. 寄语：用一句温暖的话，鼓励对方相信自己的设计。

【风格要求】
- 专业严谨，又通俗易懂，不过分玄学
- 实用，给人肯定
- 全文 280 到 340 字，使用中文
- 各部分用【】标出小标题`
