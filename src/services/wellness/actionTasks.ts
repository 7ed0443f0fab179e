/** The small daily actions from which plans are built. */

export type HealthActionTask = {
  id: string
  title: string
  subtitle: string
  detail: string
  /** The goal that the user sees. Most are for one day, those of habits for a week. */
  metric: string
  category: 'diet' | 'exercise' | 'lifestyle'
}

export const CORE_ACTION_TASKS: readonly HealthActionTask[] = [
  {
    id: 'core_limit_sugar',
    title: '控糖',
    category: 'diet',
    subtitle: '把含糖饮料换成白水或淡茶',
    detail:
      '买饮料前看一眼配料表，糖排在前三位就放回去。想吃甜的，先吃一份水果；蛋糕和糖果一天最多一次，放在饭后慢慢吃。',
    metric: '含糖饮料 0 杯；高糖零食 ≤ 1 次',
  },
  {
    id: 'core_avoid_sit',
    title: '避免久坐',
    category: 'lifestyle',
    subtitle: '每坐满一小时，起来动两三分钟',
    detail: '给手机设一个整点提醒，响了就去接杯水，或者爬一层楼。站起来时转转肩膀和脚踝，再看看窗外的远处。',
    metric: '久坐中断 ≥ 6 次',
  },
  {
    id: 'core_low_fat',
    title: '低脂低胆固醇饮食',
    category: 'diet',
    subtitle: '多蒸煮、少油炸，蔬菜占半盘',
    detail: '今天的菜用蒸、煮、炖或凉拌来做，肥肉、内脏和油炸食品先不点。每餐先盛蔬菜，装满半个盘子，一天大约一斤。',
    metric: '油炸食物 0 次；蔬菜 ≥ 500g',
  },
  {
    id: 'core_activity',
    title: '体力活动充足',
    category: 'exercise',
    subtitle: '动到微微出汗，累计半小时',
    detail:
      '快走、骑车、跳操都算，分成三个十分钟也可以。强度以能说话、唱不了歌为准。胸闷、胸痛或头晕时马上停下，歇5分钟仍不缓解就拨打120，缓解了也要去看医生。',
    metric: '有效运动 ≥ 30 分钟',
  },
  {
    id: 'core_snack',
    title: '合理选择零食',
    category: 'diet',
    subtitle: '饿了再吃，选原味坚果、水果或酸奶',
    detail: '两餐之间真的饿了才加餐：一小把原味坚果、一个水果，或者一杯无糖酸奶。只是嘴馋时，先喝口水、走动五分钟。',
    metric: '加餐 ≤ 2 次，且为健康选项',
  },
  {
    id: 'core_78_full',
    title: '每餐七八分饱',
    category: 'diet',
    subtitle: '还能再吃几口时，放下筷子',
    detail: '先盛平时的八成，吃完等十分钟，还饿就添一点蔬菜。胃里不胀、起身轻松，就是刚刚好。',
    metric: '三餐均未吃撑',
  },
  {
    id: 'core_chew_slow',
    title: '细嚼慢咽',
    category: 'lifestyle',
    subtitle: '一口嚼二十下，嚼碎了再咽',
    detail: '每吃一口就放一下筷子，嚼到没有硬块再咽。吃饭时把手机放远些；饱的感觉来得慢，通常要二十分钟左右。',
    metric: '每餐 ≥ 15 分钟',
  },
]

export type ActionTag =
  | 'general'
  | 'sugar'
  | 'digestion'
  | 'sleep_bad'
  | 'skip_breakfast'
  | 'energy'
  | 'exercise_low'
  | 'eat_out'
  | 'stress_high'
  | 'fat_loss'
  | 'recovery'
  | 'damp'

/** The actions for customised plans. The order decides ties between actions that match equally well. */
export const ACTION_TASK_POOL: readonly (HealthActionTask & { tags: readonly ActionTag[] })[] = [
  ...CORE_ACTION_TASKS.map((task) => ({ ...task, tags: ['general'] as const })),
  {
    id: 'custom_breakfast',
    title: '规律早餐',
    category: 'diet',
    tags: ['skip_breakfast', 'energy'],
    subtitle: '起床后两小时内，吃一份有蛋白质的早餐',
    detail: '前一晚备好鸡蛋、牛奶和全麦面包，早上五分钟就能吃上。没有胃口就从半份开始，时间尽量固定。',
    metric: '连续 7 天吃早餐',
  },
  {
    id: 'custom_sleep_window',
    title: '固定睡眠窗口',
    category: 'lifestyle',
    tags: ['sleep_bad', 'stress_high', 'recovery'],
    subtitle: '每晚同一时间躺下，早上同一时间起床',
    detail:
      '今晚十点半调暗灯光、放下手机，十一点前躺好。周末起床也别晚过一小时。每周有三晚以上睡不好，又持续了一个月，就去看医生。',
    metric: '7天内 ≥ 5天 23:00前入睡',
  },
  {
    id: 'custom_water',
    title: '分段饮水',
    category: 'lifestyle',
    tags: ['damp', 'general'],
    subtitle: '起床后、上午、下午、傍晚各喝两杯',
    detail: '每杯约 200 毫升，小口慢慢喝，睡前一小时少喝。尿色淡黄，说明喝够了。有心脏病或肾病的人，喝多少听医生的。',
    metric: '饮水 1500-2000ml',
  },
  {
    id: 'custom_resistance',
    title: '轻抗阻训练',
    category: 'exercise',
    tags: ['fat_loss', 'exercise_low', 'recovery'],
    subtitle: '靠墙俯卧撑、深蹲、弹力带，任选两样',
    detail:
      '每样做 3 组，每组 10 次，组间歇一分钟，最后两次觉得吃力就刚好。用力时呼气，不要憋气。关节疼就换一个动作，一直不见好就去检查。',
    metric: '抗阻 ≥ 15 分钟',
  },
  {
    id: 'custom_breathing',
    title: '呼吸减压',
    category: 'lifestyle',
    tags: ['stress_high', 'sleep_bad'],
    subtitle: '吸气四秒，呼气六秒',
    detail:
      '坐稳，放松肩膀，一只手放在小腹上，让它随着吸气鼓起。上午和睡前各做一组，头晕就恢复平常的呼吸。情绪低落或心慌持续两周以上，找医生谈一谈。',
    metric: '每天 2 组，每组 5 分钟',
  },
  {
    id: 'custom_homecook',
    title: '外食替换',
    category: 'diet',
    tags: ['eat_out', 'sugar', 'fat_loss'],
    subtitle: '今天有一顿饭自己做',
    detail: '一盘蔬菜、一份鱼或豆腐、一碗杂粮饭，半小时就能上桌。只能在外面吃时，请店家少油少盐，菜汤不拌饭。',
    metric: '自制清淡餐 ≥ 1 餐',
  },
  {
    id: 'custom_walk_after_meal',
    title: '饭后轻步行',
    category: 'exercise',
    tags: ['sugar', 'digestion', 'exercise_low'],
    subtitle: '放下碗筷，歇一歇，慢慢走一刻钟',
    detail: '饭后歇十来分钟再出门，走到能轻松聊天的快慢就好。用胰岛素或降糖药的人，随身带几块糖，心慌手抖时马上吃。',
    metric: '饭后步行 ≥ 15 分钟',
  },
]
