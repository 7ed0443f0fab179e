import type { ChatAgent } from '@/services/agents/chatRecords'

/** Three openings for each agent that comes with the application; `{}` is its name. */
const OPENINGS = [
  {
    id: 'agent_tcm_physician',
    shortName: '本草守望',
    questions: [
      '请{}帮我排一周的作息和饮食，从最容易做到的开始。',
      '{}，这两天脾胃不舒服，吃点什么能缓一缓？',
      '换季总感冒，{}能教我按哪几处经络吗？',
    ],
  },
  {
    id: 'agent_spiritual_guide',
    shortName: '内在导师',
    questions: [
      '一到睡前就焦虑，请{}给我一份 7 天练习计划。',
      '{}，我现在压力很大，带我做一段三分钟的正念冥想。',
      '请{}教我感受自己的心轮，再慢慢让它平衡。',
    ],
  },
  {
    id: 'agent_fengshui_master',
    shortName: '栖居智者',
    questions: [
      '刚搬家，请{}说说卧室的床和柜子怎么摆。',
      '想让工作顺一点，{}觉得办公桌该怎么收拾？',
      '玄关又窄又暗，{}推荐放什么植物或摆件？',
    ],
  },
  {
    id: 'agent_astrology_witch',
    shortName: '星命使者',
    questions: [
      '请{}给我今天的指引，再送我一句祝福。',
      '{}，下一次水逆是什么时候？对我的星座有什么影响？',
      '月亮落在天蝎座，{}怎么看我的情绪？',
    ],
  },
  {
    id: 'agent_yixue_mentor',
    shortName: '命理贤者',
    questions: [
      '请{}从命盘结构讲讲，我适合往哪个方向走。',
      '{}，“顺势而为”放在工作里具体怎么做？',
      '请{}讲讲今年的五行走势，我该注意什么。',
    ],
  },
]

/** All of them in a random order. */
export function buildStarterQuestions(agents: readonly ChatAgent[]): string[] {
  const questions = OPENINGS.flatMap(({ id, shortName, questions: given }) => {
    const name = agents.find((agent) => agent.id === id)?.name ?? shortName
    return given.map((question) => question.replace('{}', name))
  })
  return questions
    .map((question) => ({ question, place: Math.random() }))
    .sort((one, other) => one.place - other.place)
    .map(({ question }) => question)
}
