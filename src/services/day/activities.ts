import type { FiveElement } from '@/utils/calendar/elements'

/** Favourable (宜) and unfavourable (忌) activities, by dominant element. */
export const ELEMENT_YI_JI: Readonly<Record<FiveElement, { yi: readonly string[]; ji: readonly string[] }>> = {
  木: { yi: ['规划学习', '整理归档', '轻度拉伸'], ji: ['冲动消费', '口舌争执', '熬夜'] },
  火: { yi: ['表达沟通', '推进执行', '适度出汗'], ji: ['情绪上头决策', '重口辛辣酒精', '熬夜'] },
  土: { yi: ['复盘理财', '清淡热食', '冥想放松'], ji: ['久坐不动', '暴饮暴食', '拖延'] },
  金: { yi: ['断舍离', '做决定', '规律作息'], ji: ['过度苛责', '硬碰硬', '冷饮生冷'] },
  水: { yi: ['深度思考', '写作创作', '补水早睡'], ji: ['过度焦虑', '无谓社交', '熬夜'] },
}

export const YI_JI_SHORT_LABELS: Readonly<Record<string, string>> = {
  规划学习: '学习',
  整理归档: '整理',
  轻度拉伸: '拉伸',
  表达沟通: '交际',
  推进执行: '执行',
  适度出汗: '运动',
  复盘理财: '理财',
  清淡热食: '饮食',
  冥想放松: '放松',
  断舍离: '整理',
  做决定: '决策',
  规律作息: '作息',
  深度思考: '思考',
  写作创作: '创作',
  补水早睡: '早睡',
  冲动消费: '消费',
  口舌争执: '争执',
  情绪上头决策: '决策',
  重口辛辣酒精: '辛辣',
  久坐不动: '久坐',
  暴饮暴食: '暴食',
  拖延: '拖延',
  过度苛责: '苛责',
  硬碰硬: '冲突',
  冷饮生冷: '生冷',
  过度焦虑: '焦虑',
  无谓社交: '社交',
  熬夜: '熬夜',
  减少用眼: '护眼',
  高强度运动: '过劳',
  长途驾驶: '远行',
  复杂计算: '费神',
}

/** Shortens the name of an activity to two characters. */
export function getYiJiShortLabel(activity: string): string {
  const name = activity.trim()
  return YI_JI_SHORT_LABELS[name] ?? name.slice(0, 2)
}
