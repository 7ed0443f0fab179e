import type { EnneagramNumber } from '@/services/profile/testResults'

type EnneagramType = {
  /** With the English name in parentheses. */
  name: string
  /** The number of the type, with another usual name. */
  title: string
  motto: string
  description: string
  strengths: readonly string[]
  weaknesses: readonly string[]
  growth: string
  icon: string
  color: string
}

export const ENNEAGRAM_TYPES: Readonly<Record<EnneagramNumber, EnneagramType>> = {
  1: {
    name: '完美主义者 (The Reformer)',
    title: '第一型：完美型',
    motto: '“把事情做对，心里才踏实。”',
    description: '你心里有一把尺，先量自己，再量事情。看见一处可以更好，你很难当作没看见。',
    strengths: ['认真负责', '公平正直', '自律', '条理清楚', '精益求精'],
    weaknesses: ['对自己太严', '容易挑剔', '难以放松', '把火气压着', '听不得批评'],
    growth: '挑一件小事，今天只做到八分，看看它是不是也很好。',
    icon: '📏',
    color: '#cbd5e1',
  },
  2: {
    name: '助人者 (The Helper)',
    title: '第二型：助人型',
    motto: '“你好起来，我就高兴。”',
    description: '别人的话还没出口，你已经把热水递到手边。你记得每个人的口味，被需要的时候最有精神。',
    strengths: ['体贴', '热心肠', '善于倾听', '慷慨', '记得别人的好'],
    weaknesses: ['难以拒绝', '忽略自己', '替人操心太多', '盼着被感谢', '有苦不说'],
    growth: '答应别人之前，先问一句“我现在需要什么”，把它也排进今天。',
    icon: '❤️',
    color: '#fda4af',
  },
  3: {
    name: '成就者 (The Achiever)',
    title: '第三型：成就型',
    motto: '“定了目标，就把它做成。”',
    description: '你清楚自己要去哪里，也知道哪条路最快。一个想法到了你手上，不久就成了看得见的成绩。',
    strengths: ['目标明确', '效率高', '适应力强', '能带动别人', '自信'],
    weaknesses: ['停不下来', '怕被看轻', '太在意输赢', '藏起脆弱', '顾不上感受'],
    growth: '留一个晚上不做任何“有用”的事，和在意你的人随便聊聊。',
    icon: '🏆',
    color: '#fde047',
  },
  4: {
    name: '自我型 (The Individualist)',
    title: '第四型：艺术型',
    motto: '“我想活成自己的样子。”',
    description: '平常的一天，你也能看出别人没留意的颜色。比起合群，你更在乎真实，哪怕真实里带着一点忧伤。',
    strengths: ['感受细腻', '有创意', '真诚', '审美独到', '懂得别人的难过'],
    weaknesses: ['情绪起伏', '羡慕别人', '总觉得没人懂', '沉在往事里', '嫌琐事乏味'],
    growth: '心情低落时，先做完手边一件具体的小事，再回头看那份心情。',
    icon: '🎨',
    color: '#c4b5fd',
  },
  5: {
    name: '观察者 (The Investigator)',
    title: '第五型：理智型',
    motto: '“先看明白，再走进去。”',
    description: '你喜欢退后一步，把事情想透。对你来说，一段没人打扰的时间就是很好的礼物。',
    strengths: ['善于观察', '思考深入', '冷静客观', '专注', '独立'],
    weaknesses: ['想得多做得少', '感情藏得深', '与人疏远', '不爱求助', '舍不得花精力'],
    growth: '想法有了七成把握就说出来，让别人和你一起补上另外三成。',
    icon: '🔬',
    color: '#67e8f9',
  },
  6: {
    name: '忠诚者 (The Loyalist)',
    title: '第六型：疑惑型',
    motto: '“多想一步，少慌一场。”',
    description: '可能出的岔子，你早早想到，并且悄悄做好了准备。信任在你这里来得慢，一旦给了就很牢。',
    strengths: ['忠诚可靠', '考虑周全', '有责任心', '善于合作', '守承诺'],
    weaknesses: ['常往坏处想', '犹豫不决', '反复求证', '疑心别人的用意', '容易紧张'],
    growth: '担心的时候，写下最可能发生的结果，再写下你已经有的办法。',
    icon: '🛡️',
    color: '#93c5fd',
  },
  7: {
    name: '活跃者 (The Enthusiast)',
    title: '第七型：活跃型',
    motto: '“前面还有好玩的。”',
    description: '你的点子一个接一个，和你在一起很少冷场。碰到难关，你总能先找出让人期待的那一面。',
    strengths: ['乐观', '点子多', '兴趣广泛', '恢复得快', '感染力强'],
    weaknesses: ['半途换方向', '怕无聊', '躲开难过的事', '安排太满', '静不下来'],
    growth: '从手上的事里选一件做到底，再去打开下一件。',
    icon: '🎉',
    color: '#fcd34d',
  },
  8: {
    name: '挑战者 (The Challenger)',
    title: '第八型：领袖型',
    motto: '“有我在，别怕。”',
    description: '你说话直接，做事有力，紧要关头大家会不由得看向你。看到弱小的人受欺负，你会挡在前面。',
    strengths: ['果断', '有担当', '敢说真话', '保护身边的人', '意志坚定'],
    weaknesses: ['语气太硬', '不肯示弱', '急于掌控', '容易动怒', '听不进劝'],
    growth: '做决定之前，先请在场最安静的人说说看法。',
    icon: '🦁',
    color: '#ef4444',
  },
  9: {
    name: '和平者 (The Peacemaker)',
    title: '第九型：和平型',
    motto: '“慢慢来，都会好的。”',
    description: '每一方的道理你都听得进去，争执到了你这里往往会平下来。人在你身边，会不知不觉松一口气。',
    strengths: ['包容', '有耐心', '善于调解', '随和', '让人安心'],
    weaknesses: ['怕起冲突', '很难说“不”', '事情一拖再拖', '忘了自己想要什么', '难下决心'],
    growth: '今天有人问你想吃什么，就说出一道具体的菜。',
    icon: '🕊️',
    color: '#86efac',
  },
}
