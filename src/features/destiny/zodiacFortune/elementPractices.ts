import type { FiveElement } from '@/utils/calendar/elements'
import type { Gradient } from '@/utils/hues'

/** How to strengthen an element, and what to avoid. */
type ElementPractice = {
  bgGradient: Gradient
  quickBoost: {
    method: string
    description: string
    /** Another practice, used within a sentence, so it has no full stop. */
    secondDescription: string
  }
  exercise: string
  wear: string
  avoid: { direction: string; mood: string }
}

export const FIVE_ELEMENT_PRACTICES: Readonly<Record<FiveElement, ElementPractice>> = {
  木: {
    bgGradient: ['#11998e', '#38ef7d'],
    quickBoost: {
      method: '绿植触碰法',
      description: '用指腹轻触绿植的叶片3分钟，留意叶脉的纹路与凉意，呼吸会跟着慢下来。',
      secondDescription: '朝东开窗做7次深呼吸，每次吸气4秒、屏息2秒、呼气6秒',
    },
    exercise: '瑜伽树式、太极拳，疏肝理气，增强身体柔韧性',
    wear: '青绿色',
    avoid: { direction: '西方', mood: '悲伤情绪' },
  },
  火: {
    bgGradient: ['#fc4a1a', '#f7b733'],
    quickBoost: {
      method: '晒太阳法',
      description: '上午或傍晚到户外晒太阳10分钟，让后背朝着阳光，日头正烈时先在树荫下等等。',
      secondDescription: '午后到窗边站一会儿，把今天最想做成的事大声说出来',
    },
    exercise: '慢跑、跳绳，振奋心气，让身体从内到外暖起来',
    wear: '红紫色',
    avoid: { direction: '北方', mood: '暴躁焦虑' },
  },
  土: {
    bgGradient: ['#f7b733', '#fc4a1a'],
    quickBoost: {
      method: '赤脚接地法',
      description: '在干净的草地上赤脚站10分钟，感受脚掌托住全身；天冷、脚上有伤或发麻时穿着鞋站。',
      secondDescription: '饭后慢走一刻钟，每一步都先让脚跟落地，再把重心移向前',
    },
    exercise: '平板支撑、八段锦，健脾和胃，稳固身体核心',
    wear: '黄棕色',
    avoid: { direction: '东方', mood: '忧思过度' },
  },
  金: {
    bgGradient: ['#667db6', '#0082c8'],
    quickBoost: {
      method: '金属摩擦法',
      description: '取一把干净的金属勺，在掌心来回轻轻摩擦2分钟，留意它由凉变暖的过程。',
      secondDescription: '用10分钟清理出3件多余的物品，留下的都放回各自的位置',
    },
    exercise: '扩胸运动、快走，宣畅肺气，打开紧绷的肩背',
    wear: '白金色',
    avoid: { direction: '南方', mood: '大喜过望' },
  },
  水: {
    bgGradient: ['#2193b0', '#6dd5ed'],
    quickBoost: {
      method: '冷水敷腕法',
      description: '把凉水浸过的毛巾敷在两侧手腕上5分钟，天冷或手脚发凉时换成温水。',
      secondDescription: '睡前把心里惦记的事写在纸上，合上本子，明天再去想它',
    },
    exercise: '游泳、腰背拉伸，养护肾气，舒展久坐的腰腿',
    wear: '黑蓝色',
    avoid: { direction: '中宫', mood: '惊恐不安' },
  },
}
