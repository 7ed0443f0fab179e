import type { ChakraId } from '../profile/userProfile'

export type ChakraDetail = {
  id: ChakraId
  sanskritName: string
  location: string
  affirmation: string
  keywords: readonly string[]
  balanceGuide: { mind: string; body: string; soul: string }
}

const DETAILS: readonly ChakraDetail[] = [
  {
    id: 'crown',
    sanskritName: 'Sahasrara',
    location: '头顶',
    affirmation: '我领悟',
    keywords: ['灵性连接', '宇宙觉知', '合一', '智慧', '开悟', '超越自我'],
    balanceGuide: {
      mind: '读几页星空、历史或哲学，你会发现烦恼原来可以很小。',
      body: '盘坐或靠椅坐直，想象有根线从头顶轻轻把你往上提。',
      soul: '一天结束时静默五分钟，不求什么，只向今天道一声谢。',
    },
  },
  {
    id: 'thirdEye',
    sanskritName: 'Ajna',
    location: '两眉之间',
    affirmation: '我看见',
    keywords: ['直觉', '洞察', '想象力', '智慧', '清明思维', '内在视觉'],
    balanceGuide: {
      mind: '遇到选择，先记下第一直觉，再列理由，过几天回头对照。',
      body: '每用眼一小时就望一望远处，睡前半小时把屏幕放到一边。',
      soul: '醒来别急着起身，把昨夜的梦记下几个词，留给自己琢磨。',
    },
  },
  {
    id: 'throat',
    sanskritName: 'Vishuddha',
    location: '喉咙',
    affirmation: '我表达',
    keywords: ['表达', '沟通', '真实', '创造力', '倾听', '信念'],
    balanceGuide: {
      mind: '开口前问自己：这话是真的吗，是善意的吗，现在说合适吗？',
      body: '转转脖子、打几个哈欠，再用温水润喉，别憋着声音。',
      soul: '独处时把没说出口的话念给自己听，最后长长地唱 HAM。',
    },
  },
  {
    id: 'heart',
    sanskritName: 'Anahata',
    location: '胸口中央',
    affirmation: '我接纳',
    keywords: ['自爱与爱人', '慈悲', '连结', '宽恕', '共情', '人际关系'],
    balanceGuide: {
      mind: '写下一件你原谅不了的事，只写清楚，不逼自己放下。',
      body: '双臂向后展开，让前胸迎着光，配合五次绵长的呼气。',
      soul: '在心里送出一句祝福，先给自己，再给一个在意的人。',
    },
  },
  {
    id: 'solar',
    sanskritName: 'Manipura',
    location: '肚脐上方',
    affirmation: '我行动',
    keywords: ['个人力量', '意志力', '自信', '自尊', '行动力', '目标感', '新陈代谢'],
    balanceGuide: {
      mind: '今天挑一件拖了很久的事，定下钟点，然后只做第一步。',
      body: '三餐按时，再做两组平板支撑，让核心记住用力的感觉。',
      soul: '清晨面向阳光，想象腹中燃起一团暖火，有力地念 RAM。',
    },
  },
  {
    id: 'sacral',
    sanskritName: 'Svadhisthana',
    location: '下腹部',
    affirmation: '我感受',
    keywords: ['情感', '愉悦', '欲望', '创造力', '性', '流动', '亲密关系'],
    balanceGuide: {
      mind: '允许自己喜欢一样没用的东西，快乐不必先讲出理由。',
      body: '放一首慢歌，让骨盆随着节拍画圈，腰胯会慢慢松开。',
      soul: '泡脚或淋浴时看着水流，情绪来了就由它像水一样过去。',
    },
  },
  {
    id: 'root',
    sanskritName: 'Muladhara',
    location: '脊柱底端/尾骨',
    affirmation: '我存在',
    keywords: ['生存', '安全感', '稳定', '接地', '基本需求', '生命力', '归属感'],
    balanceGuide: {
      mind: '担心未来时，先把眼前能办的三件小事写下来办掉。',
      body: '每天快走或深蹲十分钟，把注意力放在脚底和双腿上。',
      soul: '坐稳，想象尾骨像树根扎进大地，低声唱诵 LAM。',
    },
  },
]

/** Long texts that only the pages about chakras show; `CHAKRAS` has what others need, too. */
export const CHAKRA_DETAILS = Object.fromEntries(DETAILS.map((detail) => [detail.id, detail])) as Readonly<
  Record<ChakraId, ChakraDetail>
>
