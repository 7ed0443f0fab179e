/** A short daily care plan for a constitution, chosen by the daily wisdom. */
export type RegimenPlan = {
  id: string
  title: string
  subtitle: string
  tags: readonly string[]
  summaryPoetic: string
  summaryPlain: string
  sections: readonly { title: string; items: readonly string[] }[]
}

const GENERAL: RegimenPlan = {
  id: 'general',
  title: '稳住节奏',
  subtitle: '通用日常调理方案',
  tags: ['通用'],
  summaryPoetic: '日子不必用力，睡足、吃好、走一走，气色自来。',
  summaryPlain: '先把觉睡够，再把饭吃好，最后稍微动一动。',
  sections: [
    {
      title: '三步法',
      items: ['睡：今晚比平时早半小时上床。', '食：吃一顿清淡的热饭，七分饱就停。', '动：饭后慢走十分钟，不求快。'],
    },
  ],
}

export const REGIMEN_PLANS: readonly RegimenPlan[] = [
  {
    id: 'yinxu_intj',
    title: '滋阴安神 · 理性减压',
    subtitle: '阴虚质 + INTJ 专属调理方案',
    tags: ['阴虚质', 'INTJ'],
    summaryPoetic: '以静水养阴，以清明之思，替心火寻一处落脚。',
    summaryPlain: '早点睡，把担心写下来，明天只做最重要的三件事。',
    sections: [
      {
        title: '今日三件事',
        items: [
          '睡前半小时调暗灯光，放下所有屏幕。',
          '上床前用温水泡脚十分钟，擦干就睡。',
          '写下明天最重要的三件事，每件一句话。',
        ],
      },
      {
        title: '饮食要点',
        items: [
          '银耳、百合、莲子、雪梨、温豆浆，选合胃口的吃。',
          '辛辣烧烤、酒、浓茶和咖啡都减一些。',
          '晚饭七分饱，之后不再加夜宵。',
        ],
      },
      {
        title: '理性减压',
        items: [
          '把烦恼分成能管和不能管，能管的走一小步。',
          '卡住的时候，花五分钟收拾桌面。',
          '反复多想时，吸气四秒、呼气六秒，做三轮。',
        ],
      },
    ],
  },
  {
    id: 'yinxu',
    title: '滋阴润燥',
    subtitle: '阴虚质调理方案',
    tags: ['阴虚质'],
    summaryPoetic: '润物无声，内里的燥热会在夜色里慢慢沉静。',
    summaryPlain: '睡眠排在效率前面，23点前睡着，少吃辣，多喝温水。',
    sections: [
      {
        title: '作息',
        items: ['23点前入睡，不拿睡眠去换效率。', '晚上改做拉伸或散步，不做剧烈运动。'],
      },
      {
        title: '饮食',
        items: ['银耳、百合、莲子、梨和山药，炖汤最润。', '少吃辛辣、油炸和烧烤，酒与浓茶浅尝即可。'],
      },
    ],
  },
  GENERAL,
]

/** Unknown ids get the general plan. The id may come from an AI answer, hence `trim`. */
export const getRegimenPlan = (id?: string): RegimenPlan =>
  REGIMEN_PLANS.find((plan) => plan.id === id?.trim()) ?? GENERAL
