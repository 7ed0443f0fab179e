import type { EarthlyBranch, FiveElement } from '@/utils/calendar/elements'

/** The meridian clock: each double-hour of the day belongs to one meridian and its organ. */
export type MeridianHour = {
  shichen: string
  branch: EarthlyBranch
  meridian: string
  organ: string
  timeRange: string
  startHour: number
  /** This text and the next two have no final "。", as they are also inserted into sentences. */
  description: string
  suggestion: string
  healthTip: string
  function: string
  element: FiveElement
}

/** In the order of the day, from 子时 on: screens also read it by index. */
export const MERIDIAN_CLOCK: readonly MeridianHour[] = [
  {
    shichen: '子时',
    branch: '子',
    meridian: '足少阳胆经',
    organ: '胆',
    timeRange: '23:00-01:00',
    startHour: 23,
    description: '胆经当令，一阳初生，决断力在睡中养成',
    suggestion: '放下手机熄灯，让自己进入深睡',
    healthTip: '23点前入睡最好；睡前三小时内不再吃夜宵',
    function: '细胞重生',
    element: '木',
  },
  {
    shichen: '丑时',
    branch: '丑',
    meridian: '足厥阴肝经',
    organ: '肝',
    timeRange: '01:00-03:00',
    startHour: 1,
    description: '肝经当令，血归于肝，忙着代谢和解毒',
    suggestion: '保持熟睡，肝血要靠这段深眠更新',
    healthTip: '此时熬着不睡最伤肝；夜里醒来也别开灯看手机',
    function: '排毒代谢',
    element: '木',
  },
  {
    shichen: '寅时',
    branch: '寅',
    meridian: '手太阴肺经',
    organ: '肺',
    timeRange: '03:00-05:00',
    startHour: 3,
    description: '肺经当令，气血经由肺分送到全身',
    suggestion: '继续安睡，不必急着早起',
    healthTip: '肺气弱的人容易在这时咳醒；常咳醒或喘醒就去看医生',
    function: '皮肤重生',
    element: '金',
  },
  {
    shichen: '卯时',
    branch: '卯',
    meridian: '手阳明大肠经',
    organ: '大肠',
    timeRange: '05:00-07:00',
    startHour: 5,
    description: '大肠经当令，传导糟粕，正是排便的时候',
    suggestion: '起床后慢慢喝一杯温水，给肠道留点时间',
    healthTip: '每天同一时间如厕，习惯会慢慢养成；别带手机进去',
    function: '排毒时间',
    element: '金',
  },
  {
    shichen: '辰时',
    branch: '辰',
    meridian: '足阳明胃经',
    organ: '胃',
    timeRange: '07:00-09:00',
    startHour: 7,
    description: '胃经当令，胃气最旺，早饭吃下最好消化',
    suggestion: '坐下来吃一顿温热、有荤有素的早餐',
    healthTip: '长期不吃早饭伤胃；赶时间就喝碗热粥配个鸡蛋',
    function: '消化时间',
    element: '土',
  },
  {
    shichen: '巳时',
    branch: '巳',
    meridian: '足太阴脾经',
    organ: '脾',
    timeRange: '09:00-11:00',
    startHour: 9,
    description: '脾经当令，把早饭化作气血，头脑正清醒',
    suggestion: '把最费脑子的工作或功课放在现在',
    healthTip: '温水小口慢喝；坐满一小时就起身，走动几分钟',
    function: '吸收时间',
    element: '土',
  },
  {
    shichen: '午时',
    branch: '午',
    meridian: '手少阴心经',
    organ: '心',
    timeRange: '11:00-13:00',
    startHour: 11,
    description: '心经当令，气血运行正盛，阴阳在此交接',
    suggestion: '午饭后合眼歇一歇，15到30分钟就够',
    healthTip: '小睡片刻能给心脏减负；睡过头反而昏沉，记得定闹钟',
    function: '养心时间',
    element: '火',
  },
  {
    shichen: '未时',
    branch: '未',
    meridian: '手太阳小肠经',
    organ: '小肠',
    timeRange: '13:00-15:00',
    startHour: 13,
    description: '小肠经当令，泌别清浊，吸收午饭的养分',
    suggestion: '做些按部就班的杂事，心别太赶',
    healthTip: '午饭尽量在13点前吃完；过了点就少吃些，别太油',
    function: '净化血液',
    element: '火',
  },
  {
    shichen: '申时',
    branch: '申',
    meridian: '足太阳膀胱经',
    organ: '膀胱',
    timeRange: '15:00-17:00',
    startHour: 15,
    description: '膀胱经当令，水液代谢加快，记性也好',
    suggestion: '喝足一杯水，起来伸展腰背',
    healthTip: '适合背书、读资料和复习；有尿意就去，别憋着',
    function: '大量喝水',
    element: '水',
  },
  {
    shichen: '酉时',
    branch: '酉',
    meridian: '足少阴肾经',
    organ: '肾',
    timeRange: '17:00-19:00',
    startHour: 17,
    description: '肾经当令，收藏一天的精气，留作根本',
    suggestion: '收好手头的事准时下班，松一松腰膝',
    healthTip: '晚饭清淡少盐；剧烈运动改成散步，别把力气用尽',
    function: '补充气血',
    element: '水',
  },
  {
    shichen: '戌时',
    branch: '戌',
    meridian: '手厥阴心包经',
    organ: '心包',
    timeRange: '19:00-21:00',
    startHour: 19,
    description: '心包经当令，护着心神，紧张在此时松开',
    suggestion: '散步、看书，或陪家人说说话',
    healthTip: '争执和工作消息留到明天；揉揉手腕内侧，心会静些',
    function: '血液循环',
    element: '火',
  },
  {
    shichen: '亥时',
    branch: '亥',
    meridian: '手少阳三焦经',
    organ: '三焦',
    timeRange: '21:00-23:00',
    startHour: 21,
    description: '三焦经当令，气血通行上下，身体准备休整',
    suggestion: '把心事写下来放一边，洗漱准备睡觉',
    healthTip: '温水泡脚十来分钟；屏幕调暗，茶和咖啡不再碰',
    function: '滋养筋骨',
    element: '火',
  },
]

/** Finds the double-hour of a clock hour from 0 to 23; `undefined` for other numbers. */
export const findMeridianHour = (hour: number): MeridianHour | undefined =>
  MERIDIAN_CLOCK.find(({ startHour }) => hour === startHour || hour === (startHour + 1) % 24)
