import { type InferOutput, object, string } from 'valibot'
import type { ConstitutionId } from '../wellness/constitutions'

/** The daily wisdom: a poetic line, a plain one below it, and the regimen that opens on a tap. */
export const WisdomSchema = object({ poetic: string(), plain: string(), regimenId: string() })
export type DailyWisdom = InferOutput<typeof WisdomSchema>

/** Phrases of the local daily wisdom, by constitution. */
export const CONSTITUTION_WISDOM_PHRASES: Readonly<Record<string, string>> = {
  yinxu: '滋阴润燥',
  yangxu: '温阳固本',
  qixu: '益气健脾',
  tanshi: '化痰祛湿',
  shire: '清热利湿',
  qiyu: '疏肝解郁',
  xueyu: '活血化瘀',
  tebing: '谨慎调理',
  pinghe: '顺应自然',
}

/** Lines of the local daily wisdom, by MBTI type. */
export const MBTI_WISDOM_LINES: Readonly<Record<string, string>> = {
  INTJ: '理性规划之余，记得给身体温柔的照顾',
  INTP: '思维活跃时，别忘了起身活动筋骨',
  ENTJ: '领导力发挥时，也要倾听身体的声音',
  ENTP: '创意迸发之际，记得补充水分与休息',
  INFJ: '洞察他人之时，也要关照自己的内心',
  INFP: '感受情绪流动，用温暖的方式安抚自己',
  ENFJ: '激励他人的同时，给自己留一片宁静',
  ENFP: '热情探索世界，记得给自己充电的时间',
  ISTJ: '踏实工作之余，尝试一点轻松的舒展',
  ISFJ: '照顾他人之时，别忘了自己也需要呵护',
  ESTJ: '高效执行之际，给身体一个深呼吸的机会',
  ESFJ: '温暖待人之时，也给自己一份温柔的关怀',
  ISTP: '专注动手时，记得抬头看看窗外的风景',
  ISFP: '沉浸美感时，用温柔的方式对待自己的身体',
  ESTP: '行动派的你，偶尔也需要静下来休息片刻',
  ESFP: '享受当下之时，给身体一份健康的礼物',
}

/** The constitutions with a regimen. If a stored text names several, the first of these counts. */
export const REGIMEN_IDS: readonly ConstitutionId[] = [
  'yinxu',
  'qixu',
  'yangxu',
  'tanshi',
  'shire',
  'xueyu',
  'qiyu',
  'tebing',
  'pinghe',
]
