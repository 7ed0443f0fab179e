/** The western zodiac signs with their first and last day, as month.day. */
export const WESTERN_ZODIAC_SIGNS = [
  { name: '白羊座', date: '3.21-4.19', icon: '♈' },
  { name: '金牛座', date: '4.20-5.20', icon: '♉' },
  { name: '双子座', date: '5.21-6.21', icon: '♊' },
  { name: '巨蟹座', date: '6.22-7.22', icon: '♋' },
  { name: '狮子座', date: '7.23-8.22', icon: '♌' },
  { name: '处女座', date: '8.23-9.22', icon: '♍' },
  { name: '天秤座', date: '9.23-10.23', icon: '♎' },
  { name: '天蝎座', date: '10.24-11.22', icon: '♏' },
  { name: '射手座', date: '11.23-12.21', icon: '♐' },
  { name: '摩羯座', date: '12.22-1.19', icon: '♑' },
  { name: '水瓶座', date: '1.20-2.18', icon: '♒' },
  { name: '双鱼座', date: '2.19-3.20', icon: '♓' },
] as const

/** Sorted by first day (month * 100 + day), latest first. */
const LATEST_FIRST = WESTERN_ZODIAC_SIGNS.map(({ name, date }) => {
  const [month = 0, day = 0] = date.split('-')[0]!.split('.').map(Number)
  return { name, firstDay: month * 100 + day }
}).sort((a, b) => b.firstDay - a.firstDay)

/** The last sign that has begun in this year. Until January 19 there is none, as 摩羯座 began in December. */
export const getZodiacSign = (month: number, day: number): string =>
  LATEST_FIRST.find(({ firstDay }) => firstDay <= month * 100 + day)?.name ?? '摩羯座'
