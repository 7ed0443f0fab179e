import type { DayEvent } from '@/utils/calendar/dayEvents'

/** A headline for a solar term or festival, one thing to do (`yi`) and one to avoid (`ji`). */
export type DayTheme = { headline: string; yi: string; ji: string; tags: readonly string[] }

const theme = (headline: string, advice: Pick<DayTheme, 'yi' | 'ji'>, ...tags: string[]): DayTheme => ({
  headline,
  ...advice,
  tags,
})

/** 小寒 and 大寒 have no theme of their own. */
const SOLAR_TERM_THEMES: Readonly<Record<string, DayTheme>> = {
  立春: theme('阳气初生，宜舒展身心', { yi: '开窗晒背，慢走一程。', ji: '急着脱下厚衣。' }, '养生', '春启'),
  雨水: theme('细雨润物，宜健脾化湿', { yi: '山药小米，煮一碗热粥。', ji: '贪凉饮冷，久坐湿地。' }),
  惊蛰: theme('春雷惊梦，宜疏肝理气', { yi: '早起梳头，向两侧伸展。', ji: '把火气憋在心里。' }, '疏肝', '早起'),
  春分: theme('昼夜均平，宜调和阴阳', { yi: '作息对齐，冷热各半。', ji: '忽冷忽热，大补大泻。' }, '平衡', '竖蛋'),
  清明: theme('气清景明，宜缅怀踏青', { yi: '走到郊外，说说想念的人。', ji: '一个人闷着难过太久。' }, '追思', '踏青'),
  谷雨: theme('雨生百谷，宜祛湿养脾', { yi: '喝一杯新茶，饭后散步。', ji: '淋雨之后不换干衣。' }, '健脾'),
  立夏: theme('万物并秀，宜养心安神', { yi: '午后小睡一刻钟。', ji: '大汗之后吹冷风。' }, '养心', '午休'),
  小满: theme('小得盈满，宜知足清热', { yi: '吃些苦瓜，留三分余地。', ji: '凡事都求十足。' }, '清热', '知足'),
  芒种: theme('忙而有种，宜清爽祛暑', { yi: '先做最要紧的一件事。', ji: '连轴转，忘了喝水。' }, '惜时', '祛暑'),
  夏至: theme('日长之极，宜静心避暑', { yi: '晚些睡，早些起，午间歇。', ji: '正午在烈日下奔忙。' }, '静心', '消暑'),
  小暑: theme('温风渐至，宜清淡少怒', { yi: '绿豆熬汤，放慢语速。', ji: '冰饮不断，为小事动气。' }, '清淡', '制怒'),
  大暑: theme('湿热交蒸，宜清热补气', { yi: '避开午后，少量多次喝水。', ji: '闷在室内整日不动。' }, '清暑', '补水'),
  立秋: theme('凉风初起，宜收敛润肺', { yi: '早睡早起，吃一个梨。', ji: '急着贴秋膘。' }, '润肺', '收心'),
  处暑: theme('暑气渐止，宜早睡养阴', { yi: '比昨晚早睡半小时。', ji: '空调整夜对着身体吹。' }, '养阴', '早睡'),
  白露: theme('露凝而白，宜温润防凉', { yi: '穿上袜子，喝口热汤。', ji: '赤脚踩凉地，露着肚脐。' }, '防凉', '温润'),
  秋分: theme('平分秋色，宜平和收心', { yi: '整理书桌，晒一晒被子。', ji: '悲秋熬夜，思虑过度。' }, '平和', '收纳'),
  寒露: theme('露气将寒，宜暖足润燥', { yi: '睡前泡脚，添一件薄衫。', ji: '晨练太早，着了寒气。' }, '泡脚', '润燥'),
  霜降: theme('霜叶初红，宜温养脾胃', { yi: '热粥暖胃，慢慢登高。', ji: '生冷瓜果空腹吃。' }, '暖胃', '登高'),
  立冬: theme('万物收藏，宜早卧晚起', { yi: '等太阳出来再出门。', ji: '夜里大补，撑着入睡。' }, '养藏', '早卧'),
  小雪: theme('天寒气敛，宜温阳解郁', { yi: '中午晒背，约朋友说话。', ji: '整天闷在屋里不见光。' }, '晒背', '温阳'),
  大雪: theme('雪盛夜长，宜固本避寒', { yi: '护好头颈，喝碗羊汤。', ji: '迎着冷风剧烈运动。' }, '避寒', '围炉'),
  冬至: theme('一阳来复，宜静养藏精', { yi: '早睡晚起，温补护阳。', ji: '熬夜劳神，大汗耗气。' }, '冬藏', '温补'),
}

const FESTIVAL_THEMES: Readonly<Record<string, DayTheme>> = {
  春节: theme('万象更新，宜欢聚有度', { yi: '给长辈拜年，饭吃七分饱。', ji: '通宵牌局，空腹饮酒。' }, '拜年', '迎新'),
  除夕: theme('守岁迎新，宜放下旧事', { yi: '陪家人吃完这顿饭。', ji: '翻旧账，赶着做完一切。' }, '守岁', '年味'),
  元旦: theme('新岁开篇，宜轻装起步', { yi: '写下今年的一个小目标。', ji: '一口气立十个志愿。' }, '开篇', '轻装'),
  端午节: theme('艾香满门，宜避暑祛湿', { yi: '挂一束艾草，粽子配热茶。', ji: '粽子当饭，一次吃足。' }, '艾草', '安康'),
  中秋节: theme('月满人间，宜思念与分享', { yi: '抬头看月，打个电话。', ji: '月饼连着吃，睡前吃甜。' }, '赏月', '团圆'),
}

type Guidance = { dos: readonly string[]; donts: readonly string[] }

/** An event without its own theme gets one from the day's guidance. */
export function pickDailyTheme({ name, isSolarTerm }: DayEvent, guidance: Guidance): DayTheme {
  const ownTheme = isSolarTerm ? SOLAR_TERM_THEMES[name] : FESTIVAL_THEMES[name]
  if (ownTheme) return ownTheme
  const joinFirstTwo = (items: readonly string[], fallback: string) =>
    items.length > 0 ? `${items.slice(0, 2).join('、')}。` : fallback
  return {
    headline: isSolarTerm ? `顺应${name}节律，调整身心` : `${name}当日，重在从容有序`,
    yi: joinFirstTwo(guidance.dos, '规律作息'),
    ji: joinFirstTwo(guidance.donts, '情绪内耗'),
    tags: isSolarTerm ? ['节气', '时令'] : ['节日', '仪式感'],
  }
}
