import { getDayEvent } from '@/utils/calendar/dayEvents'
import { getSeason, type Season } from '@/utils/calendar/solarTerms'
import { type Hue, hueLabel } from '@/utils/hues'

/** Diet advice and meals for a season or a festival. */
export type DietPlan = {
  headerTitle: string
  headerSub: string
  advice: readonly DietPlanAdvice[]
  foods: readonly string[]
  activities: readonly string[]
  meals: readonly DietPlanMeal[]
  /** A motto. */
  highlight: string
}

type DietPlanAdvice = { title: string; content: string }

export type MealIcon = 'Sandwich' | 'Beef' | 'Leaf' | 'Apple' | 'Coffee'

export type DietPlanMeal = {
  /** The food group. */
  label: string
  /** The portion, with its unit. */
  amount: string
  name: string
  icon: MealIcon
  color: string
  bg: string
}

/** Icons and colours of a plan's meals: staple, protein, vegetables, fruit, and an extra. */
const MEAL_STYLES: readonly (readonly [icon: MealIcon, hue: Hue])[] = [
  ['Sandwich', 'amber'],
  ['Beef', 'rose'],
  ['Leaf', 'emerald'],
  ['Apple', 'orange'],
  ['Coffee', 'slate'],
]

type MealEntry = readonly [label: string, amount: string, name: string]

const listMeals = (...meals: [MealEntry, MealEntry, MealEntry, MealEntry, MealEntry]): DietPlanMeal[] =>
  meals.map(([label, amount, name], index) => {
    const [icon, hue] = MEAL_STYLES[index]!
    const { color, bgColor: bg } = hueLabel(hue)
    return { label, amount, name, icon, color, bg }
  })

export const SEASONAL_DIET_PLANS: Readonly<Record<Season, DietPlan>> = {
  春: {
    headerTitle: '春季养生',
    headerSub: '万物复苏，肝气升发',
    advice: [
      { title: '调养肝脏', content: '中医说春气通肝，多吃韭菜、菠菜这些当季青菜，少熬夜。' },
      { title: '少酸增甘', content: '古人主张春天少吃酸味，多吃山药、大枣这类甘味来养脾。' },
      { title: '保护阳气', content: '早晚还凉，衣服慢慢减，冰饮少喝，别让身子受寒。' },
    ],
    foods: ['韭菜', '春笋', '菠菜', '芽菜', '草莓'],
    activities: ['踏青', '伸展运动', '早起散步', '放风筝'],
    meals: listMeals(
      ['主食', '150g', '五谷饭'],
      ['蛋白质', '100g', '清蒸鱼'],
      ['蔬菜', '200g', '炒春笋'],
      ['水果', '1份', '草莓'],
      ['茶饮', '200ml', '花茶'],
    ),
    highlight: '「春生万物，养肝为先，辛甘发散为宜」',
  },
  夏: {
    headerTitle: '夏季养生',
    headerSub: '心火旺盛，宜清淡消暑',
    advice: [
      { title: '清心除烦', content: '传统认为夏气通心，苦瓜、苦菊微苦清淡，适合烦热的日子。' },
      { title: '健脾化湿', content: '暑天多湿，冬瓜、薏米煮汤清爽，油腻和生冷要少吃。' },
      { title: '护阳气', content: '出汗后先擦干再吹风，冷饮小口喝，空调别对着身子吹。' },
    ],
    foods: ['苦瓜', '西瓜', '绿豆', '冬瓜', '西红柿'],
    activities: ['游泳', '瑜伽', '阅读静心', '早晚散步'],
    meals: listMeals(
      ['主食', '100g', '绿豆粥'],
      ['蛋白质', '80g', '白灼虾'],
      ['蔬菜', '200g', '凉拌苦瓜'],
      ['水果', '200g', '西瓜'],
      ['茶饮', '300ml', '酸梅汤'],
    ),
    highlight: '「夏长万物，养心为要，清淡微苦为宜」',
  },
  秋: {
    headerTitle: '秋季养生',
    headerSub: '肺气肃杀，宜滋阴润燥',
    advice: [
      { title: '滋阴润肺', content: '秋天干燥，雪梨、百合、莲藕炖着吃，传统上用来润肺。' },
      { title: '少辛增酸', content: '古人主张秋天少吃葱姜这类辛味，用山楂、葡萄添一点酸。' },
      { title: '早起早卧', content: '天黑得早，就早一点躺下；早晨起来走走，精神更好。' },
    ],
    foods: ['雪梨', '百合', '南瓜', '莲藕', '鸭肉'],
    activities: ['登山', '深呼吸', '书法', '慢跑'],
    meals: listMeals(
      ['主食', '120g', '百合南瓜粥'],
      ['蛋白质', '100g', '莲藕炖排骨'],
      ['蔬菜', '150g', '素炒山药'],
      ['水果', '1个', '雪梨'],
      ['坚果', '5颗', '核桃'],
    ),
    highlight: '「秋收万物，养肺为本，甘润少辛为宜」',
  },
  冬: {
    headerTitle: '冬季养生',
    headerSub: '万物收藏，宜温补肾阳',
    advice: [
      { title: '固护脾肾', content: '传统认为冬气通肾，黑豆、核桃和热粥都适合怕冷的脾胃。' },
      { title: '注意保暖', content: '头、颈和脚最容易着凉，出门戴帽围巾，睡前用温水泡脚。' },
      { title: '温补肾阳', content: '羊肉、牛肉炖得软烂，配上萝卜不腻，容易上火的人少吃。' },
    ],
    foods: ['羊肉', '牛肉', '黑豆', '核桃', '萝卜'],
    activities: ['太极', '八段锦', '日光浴', '静坐'],
    meals: listMeals(
      ['主食', '100g', '黑米粥'],
      ['蛋白质', '100g', '清炖羊肉'],
      ['蔬菜', '150g', '白萝卜'],
      ['水果', '1个', '橘子'],
      ['坚果', '10颗', '板栗'],
    ),
    highlight: '「冬藏万物，养肾为根，早睡温食为宜」',
  },
}

export const FESTIVAL_DIET_PLANS: Readonly<Partial<Record<string, DietPlan>>> = {
  春节: {
    headerTitle: '新春大吉',
    headerSub: '合家团圆，饮食有度',
    advice: [
      { title: '饮食适量', content: '每样菜都尝一点，七八分饱就放下筷子，下一顿清淡些。' },
      { title: '低盐低脂', content: '腊肉、腌鱼和炸物一餐只选一样，多夹蒸菜和青菜。' },
      { title: '细嚼慢咽', content: '边聊边吃容易过量，每口多嚼几下，饱的感觉才跟得上。' },
    ],
    foods: ['年糕', '水饺', '清蒸鱼', '橙子', '山楂'],
    activities: ['亲友团聚', '守岁', '漫步', '适度娱乐'],
    meals: listMeals(
      ['主食', '100g', '如意水饺'],
      ['蛋白质', '100g', '年年有余(鱼)'],
      ['蔬菜', '200g', '如意什锦菜'],
      ['水果', '1份', '心想事橙'],
      ['茶饮', '1杯', '山楂汤'],
    ),
    highlight: '「合家举筷，七分饱足，饭后一起走走」',
  },
  元宵节: {
    headerTitle: '元宵佳节',
    headerSub: '明月良辰，甜美健康',
    advice: [
      { title: '控制糯米食', content: '糯米黏而难消化，汤圆一次三四颗，老人孩子小口慢吃。' },
      { title: '减少糖分', content: '汤圆馅里的糖和油都不少，汤里不再加糖，甜饮也省下。' },
      { title: '温服为宜', content: '汤圆煮透后放到温热再吃，刚出锅的馅最容易烫嘴。' },
    ],
    foods: ['汤圆', '蔬菜粥', '萝卜丝', '红薯', '苹果'],
    activities: ['赏月', '猜灯谜', '花灯', '慢走'],
    meals: listMeals(
      ['早午餐', '3-4颗', '五谷汤圆'],
      ['蛋白质', '100g', '豆干炒肉丝'],
      ['蔬菜', '200g', '爽口萝卜丝'],
      ['水果', '1个', '苹果'],
      ['粥品', '1碗', '燕麦粥'],
    ),
    highlight: '「月圆灯明，汤圆三颗，甜到刚好就停」',
  },
  端午节: {
    headerTitle: '端午安康',
    headerSub: '仲夏伊始，防疫避秽',
    advice: [
      { title: '粽子适度', content: '糯米顶饱又不好消化，一次吃一个，配上青菜，不当夜宵。' },
      { title: '清心利湿', content: '仲夏闷热多雨，绿豆汤少放糖，冬瓜汤少放盐，传统用来清热利湿。' },
      { title: '避邪防病', content: '挂艾草是习俗，防病靠洗手和防蚊；雄黄有毒，不能入口。' },
    ],
    foods: ['粽子', '咸鸭蛋', '苋菜', '艾草(用)', '绿豆'],
    activities: ['划龙舟', '挂艾草', '佩香囊', '午睡养心'],
    meals: listMeals(
      ['主食', '1个', '五谷杂粮粽'],
      ['蛋白质', '1个', '咸鸭蛋'],
      ['蔬菜', '200g', '苋菜炒蒜'],
      ['水果', '200g', '杨梅'],
      ['解腻', '200ml', '大麦茶'],
    ),
    highlight: '「艾香满门，一粽一蔬，清清爽爽过夏」',
  },
  冬至: {
    headerTitle: '冬至安康',
    headerSub: '阳气始生，数九严冬',
    advice: [
      { title: '补冬为要', content: '民间从冬至起进补，一碗羊肉汤就够，不必天天大补。' },
      { title: '潜阳补肾', content: '古人说冬天宜收藏，黑豆、核桃适量吃，早睡比进补要紧。' },
      { title: '避寒就温', content: '数九天出门护好头颈和脚，回家喝口热汤，慢慢暖过来。' },
    ],
    foods: ['饺子', '汤圆', '羊肉汤', '核桃', '黑豆'],
    activities: ['静养', '晒太阳', '泡脚', '阅读'],
    meals: listMeals(
      ['主食', '10-12个', '羊肉大葱饺'],
      ['蛋白质', '100g', '红枣煲羊肉'],
      ['蔬菜', '150g', '醋熘白菜'],
      ['水果', '1个', '冬枣'],
      ['暖身', '1杯', '姜汁红薯汤'],
    ),
    highlight: '「阳气初生，一碗热汤，早睡便是进补」',
  },
}

/** The plan for the day's festival or, if there is none, for the season. */
export const getDietPlan = (date: Date): DietPlan =>
  FESTIVAL_DIET_PLANS[getDayEvent(date)?.name ?? ''] ?? SEASONAL_DIET_PLANS[getSeason(date)]
