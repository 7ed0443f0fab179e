import { type InferOutput, number, object, string } from 'valibot'
import { pickAtRandom } from '@/utils/random'

/** The record of a confirmed throw contains a full copy of its stick. */
export const FortuneStickSchema = object({
  id: number(),
  title: string(),
  poem: string(),
  explanation: string(),
  level: string(),
})
export type FortuneStick = InferOutput<typeof FortuneStickSchema>

export const FORTUNE_STICKS: readonly FortuneStick[] = [
  {
    id: 1,
    title: '开天辟地',
    poem: '混沌初分见晓光，清升浊降立阴阳。一声晨鼓千门启，大路朝东日正长。',
    explanation: '新局已开，所谋之事可成。先定方向，今天就迈头一步。',
    level: '大吉',
  },
  {
    id: 2,
    title: '桃源佳境',
    poem: '沿溪一棹入花深，鸡犬相闻竹满林。且住三朝归去也，莫将闲境误初心。',
    explanation: '眼下安稳，不必急着求变。歇够了，记得回到正事上。',
    level: '中平',
  },
  {
    id: 3,
    title: '枯树发枝',
    poem: '老树经冬雪压枝，春雷一夜唤新姿。旁人莫笑芽犹小，绿满庭前自有时。',
    explanation: '停滞的事有了转机。从最小的一处做起，耐心养它。',
    level: '上吉',
  },
  {
    id: 4,
    title: '如鱼得水',
    poem: '新潮一夜涨平川，锦尾轻摇出旧泉。水阔不愁无去路，顺流千里到江天。',
    explanation: '人和、时机都对，事情会成。放手去做，别绕远路。',
    level: '大吉',
  },
  {
    id: 5,
    title: '平步青云',
    poem: '石级层层上翠微，晨云几缕拂人衣。回头始觉来时远，已到峰巅看雁飞。',
    explanation: '步步走稳，所求能够如愿。上去之后，别忘了来时路。',
    level: '大吉',
  },
  {
    id: 6,
    title: '守旧待时',
    poem: '霜封陇上北风寒，急把春苗种亦难。且守仓中三斗谷，冰消再看水田宽。',
    explanation: '时机未到，硬推多半落空。守住手里的，等一等再动。',
    level: '下下',
  },
  {
    id: 7,
    title: '贵人指点',
    poem: '夜雨空山路几条，樵翁指我过溪桥。灯笼借得三分亮，十里泥途不觉遥。',
    explanation: '有人愿意帮你看清路。把难处说出来，找懂的人问。',
    level: '上吉',
  },
  {
    id: 8,
    title: '镜里寻花',
    poem: '镜中春色一枝斜，触手冰凉不是花。不若回身锄小圃，来年墙角自生芽。',
    explanation: '眼前所见未必是真。先核实再投入，钱和感情都慢些。',
    level: '下下',
  },
  {
    id: 9,
    title: '岁寒松柏',
    poem: '冻合寒崖万木空，苍松独立啸长风。枝头针叶青如故，先得朝霞第一红。',
    explanation: '难处会过去，你比它耐久。照平常的步子，一天天做。',
    level: '上吉',
  },
  {
    id: 10,
    title: '月下追韩',
    poem: '萧何策马月当头，追到寒溪水正流。一语留人天未晓，明朝拜将定神州。',
    explanation: '好机会要主动去追。今晚就联系那个人，话说得诚恳些。',
    level: '中吉',
  },
]

export const drawFortuneStick = () => pickAtRandom(FORTUNE_STICKS)
