/** Clothing and food advice by the day's element, and additions by constitution. */

import type { FiveElement } from '@/utils/calendar/elements'

export type ElementOutfitGuide = {
  summary: string
  outfitSuggestion: string
  dietSuggestion: string
  luckyColor: string
  luckyFood: string
}

export const ELEMENT_OUTFIT_GUIDE: Readonly<Record<FiveElement, ElementOutfitGuide>> = {
  木: {
    summary: '生机勃勃，万物生长',
    outfitSuggestion: '选天然棉麻，剪裁留一点垂坠感。颜色取青碧与翠绿，像刚抽芽的枝条。',
    dietSuggestion: '多吃绿叶菜，添一点酸味。早晨可以泡一杯绿茶。',
    luckyColor: '青碧、翠绿',
    luckyFood: '西蓝花、猕猴桃',
  },
  火: {
    summary: '热情似火，能量满格',
    outfitSuggestion: '穿丝质或柔软的面料，版型合身利落。朱红与丁香紫，点在一处就够醒目。',
    dietSuggestion: '红豆、桑葚一类的红色食物养心。冷饮少喝，渴了先喝温水。',
    luckyColor: '朱红、丁香紫',
    luckyFood: '红豆、桑葚',
  },
  土: {
    summary: '厚德载物，脚踏实地',
    outfitSuggestion: '针织衫或挺实的面料最稳当。米驼打底，配一抹琥珀蓝。',
    dietSuggestion: '南瓜、山药味甘性平，正合今日。每一口多嚼几下，别吃得太快。',
    luckyColor: '琥珀蓝、米驼色',
    luckyFood: '玉米、红薯',
  },
  金: {
    summary: '沉稳锐利，断舍有度',
    outfitSuggestion: '剪裁要干净，或添一件金属配饰。珍珠白与钛金灰，越简单越有力。',
    dietSuggestion: '雪梨、银耳润肺，炖成甜汤正好。今天口味清淡些。',
    luckyColor: '珍珠白、钛金灰',
    luckyFood: '雪梨、银耳',
  },
  水: {
    summary: '如水般清透，智慧流转',
    outfitSuggestion: '轻薄流动的雪纺或丝绸，走起来有风。颜色往深里去，墨蓝配灰影黑。',
    dietSuggestion: '黑芝麻、黑豆，老话说能养肾。水要分几次喝够，别等到口渴。',
    luckyColor: '墨蓝、灰影黑',
    luckyFood: '黑芝麻、蓝莓',
  },
}

type ConstitutionOutfitGuide = { outfit: string; diet: string }

export const CONSTITUTION_OUTFIT_GUIDE: Readonly<Record<string, ConstitutionOutfitGuide>> = {
  平和质: { outfit: '各类材质均可，重点在于色彩协调。', diet: '顺其自然，荤素搭配均衡即可。' },
  气虚质: { outfit: '注意保暖，起风的日子别穿得太薄。', diet: '黄芪、党参可少量入汤，感冒时停用，生冷少碰。' },
  阳虚质: { outfit: '多穿羊毛与丝绸，后背和脚踝要盖住。', diet: '姜片煮水、羊肉炖汤都合适，冰饮免了。' },
  阴虚质: { outfit: '选透气的棉或真丝，避开化纤贴身。', diet: '百合、蜂蜜清热滋润，辛辣减半。' },
  痰湿质: { outfit: '衣料要干爽，尺码放宽半号。', diet: '冬瓜、薏米利水化湿，油和糖少一些。' },
  湿热质: { outfit: '穿宽松透气的亚麻，出汗后及时换。', diet: '绿豆、苦瓜清热，烟酒与油腻避开。' },
  血瘀质: { outfit: '衣服宽松为好，腰和膝盖不要勒紧。', diet: '山楂、黑木耳可常吃，饭后走一走。' },
  气郁质: { outfit: '挑一件颜色明亮或带花纹的，心情会跟着走。', diet: '泡一杯玫瑰或茉莉花茶，慢慢闻香。' },
  特禀质: { outfit: '贴身穿天然、不刺激皮肤的材质。', diet: '避开自己会过敏的食物，口味清淡。' },
}
