/** One of the twelve Chinese constellations (星次). Its range of lunar dates (`MM-DD`) is inclusive. */
export type ChineseConstellation = {
  id: string
  name: string
  lunarStart: string
  lunarEnd: string
  westernZodiac: string
  symbol: string
  charm: string
  traits: string
}

export const CHINESE_CONSTELLATIONS: readonly ChineseConstellation[] = [
  {
    id: 'xingji',
    name: '星纪',
    lunarStart: '12-07',
    lunarEnd: '01-05',
    westernZodiac: '摩羯座',
    symbol: '♑',
    charm: '沉稳可靠的气质，是你最动人的"武器"',
    traits: '信念坚定且勤奋，会向着自己的目标不懈努力。给人十分踏实可信的印象。',
  },
  {
    id: 'xuanxiao',
    name: '玄枵',
    lunarStart: '01-06',
    lunarEnd: '02-03',
    westernZodiac: '水瓶座',
    symbol: '♒',
    charm: '善于表达感情，是你的有力"武器"',
    traits: '思路开阔，喜欢用自己的方式看待问题。看似随性，对朋友却一向真诚。',
  },
  {
    id: 'juzi',
    name: '娵訾',
    lunarStart: '02-04',
    lunarEnd: '03-05',
    westernZodiac: '双鱼座',
    symbol: '♓',
    charm: '温柔的共情，让人愿意对你敞开心扉',
    traits: '想象力丰富，听得懂别人没有说出口的话。偶尔犹豫，心地却始终柔软。',
  },
  {
    id: 'jianglou',
    name: '降娄',
    lunarStart: '03-06',
    lunarEnd: '04-04',
    westernZodiac: '白羊座',
    symbol: '♈',
    charm: '说做就做的爽快，是你吸引人的"武器"',
    traits: '行动迅速，不怕从零开始。遇到阻碍时容易着急，冷静下来便能找到出路。',
  },
  {
    id: 'daliang',
    name: '大梁',
    lunarStart: '04-05',
    lunarEnd: '05-05',
    westernZodiac: '金牛座',
    symbol: '♉',
    charm: '不慌不忙的从容，让身边的人感到安心',
    traits: '做事稳扎稳打，看重实在的成果。主意一旦拿定，便很少因旁人的话动摇。',
  },
  {
    id: 'shichen',
    name: '实沈',
    lunarStart: '05-06',
    lunarEnd: '06-05',
    westernZodiac: '双子座',
    symbol: '♊',
    charm: '机敏风趣的谈吐，是你社交中的"武器"',
    traits: '好奇心强，学东西很快，能同时兼顾几件事。肯把一件事做到底时尤其出色。',
  },
  {
    id: 'chunshou',
    name: '鹑首',
    lunarStart: '06-06',
    lunarEnd: '07-06',
    westernZodiac: '巨蟹座',
    symbol: '♋',
    charm: '体贴入微的照料，是你打动人的"武器"',
    traits: '重视家人和旧友，记得住每一份好意。外表谨慎，熟悉之后格外热心。',
  },
  {
    id: 'chunhuo',
    name: '鹑火',
    lunarStart: '07-07',
    lunarEnd: '08-07',
    westernZodiac: '狮子座',
    symbol: '♌',
    charm: '明朗大方的笑容，总能让场面热络起来',
    traits: '自信而慷慨，愿意站出来承担责任。在意他人的肯定，也舍得为别人喝彩。',
  },
  {
    id: 'chunwei',
    name: '鹑尾',
    lunarStart: '08-08',
    lunarEnd: '09-07',
    westernZodiac: '处女座',
    symbol: '♍',
    charm: '细致周到的为人，是你赢得信任的"武器"',
    traits: '观察细腻，凡事讲究条理和分寸。对自己要求颇高，学会放松会走得更远。',
  },
  {
    id: 'shouxing',
    name: '寿星',
    lunarStart: '09-08',
    lunarEnd: '10-07',
    westernZodiac: '天秤座',
    symbol: '♎',
    charm: '优雅得体的分寸感，是你天生的"武器"',
    traits: '待人公允，善于听取不同的意见。不喜欢争执，常常是大家信赖的调解人。',
  },
  {
    id: 'dahuo',
    name: '大火',
    lunarStart: '10-08',
    lunarEnd: '11-08',
    westernZodiac: '天蝎座',
    symbol: '♏',
    charm: '专注而深沉的目光，让人忍不住想了解你',
    traits: '意志坚强，认准的事会钻研到底。不轻易吐露心事，却把承诺看得很重。',
  },
  {
    id: 'ximu',
    name: '析木',
    lunarStart: '11-09',
    lunarEnd: '12-06',
    westernZodiac: '射手座',
    symbol: '♐',
    charm: '坦率乐观的天性，让人乐意与你同行',
    traits: '向往远方，乐于尝试没有做过的事。说话直接，失意时也能很快重新出发。',
  },
]

/** 1206 for 12-06. */
const toMonthDayNumber = (monthAndDay: string) => Number(monthAndDay.replace('-', ''))

/** A leap month counts as the regular month with the same number. */
export const findChineseConstellation = (lunarMonth: number, lunarDay: number) =>
  CHINESE_CONSTELLATIONS.find(({ lunarStart, lunarEnd }) => {
    const date = lunarMonth * 100 + lunarDay
    const start = toMonthDayNumber(lunarStart)
    const end = toMonthDayNumber(lunarEnd)
    if (start <= end) return start <= date && date <= end
    // 星纪 spans the lunar new year.
    return date >= start || date <= end
  })
