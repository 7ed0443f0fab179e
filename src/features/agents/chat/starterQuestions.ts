import type { ChatAgent } from '@/services/agents/chatRecords'
import { shuffle } from '@/utils/random'

/** Three starter questions for each built-in agent. `{}` becomes its name, or `shortName` if the agent is missing. */
const OPENINGS = [
  {
    id: 'agent_tcm_physician',
    shortName: '本草守望',
    questions: [
      '{}，帮我排一周的作息和三餐，从最容易做到的开始。',
      '这两天脾胃不舒服，{}，吃点什么能缓一缓？',
      '一换季就感冒，{}，平时可以怎么按揉经络？',
    ],
  },
  {
    id: 'agent_spiritual_guide',
    shortName: '内在导师',
    questions: [
      '睡前总是焦虑，请{}给我一份 7 天练习计划。',
      '{}，我现在压力很大，带我做三分钟正念冥想吧。',
      '脉轮里的心轮要怎么感受？请{}带我慢慢平衡它。',
    ],
  },
  {
    id: 'agent_fengshui_master',
    shortName: '栖居智者',
    questions: [
      '刚搬了家，请{}说说卧室的床和柜子怎么摆。',
      '想让工作顺一点，{}，办公室的桌子该怎么布置？',
      '玄关又窄又暗，{}推荐放什么植物或摆件？',
    ],
  },
  {
    id: 'agent_astrology_witch',
    shortName: '星命使者',
    questions: [
      '{}，用你的方式给我今天的指引，再送一句祝福。',
      '下一次水逆是什么时候？请{}讲讲它对我的星座的影响。',
      '{}，如果我的月亮落在天蝎座，情绪会受什么影响？',
    ],
  },
  {
    id: 'agent_yixue_mentor',
    shortName: '命理贤者',
    questions: [
      '请{}从八字的结构讲讲，我适合往哪个方向走。',
      '{}，“顺势而为”放到工作里，具体该怎么做？',
      '今年的五行走势怎么样？请{}说说我该留意什么。',
    ],
  },
]

/** All starter questions in random order. */
export function buildStarterQuestions(agents: readonly ChatAgent[]): string[] {
  const allQuestions = OPENINGS.flatMap(({ id, shortName, questions }) => {
    const name = agents.find((agent) => agent.id === id)?.name ?? shortName
    return questions.map((question) => question.replace('{}', () => name))
  })
  return shuffle(allQuestions, Math.random)
}
