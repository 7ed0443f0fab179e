import type { FiveElement } from '@/utils/calendar/elements'

type Advice = { icon: string; label: string }

/** Suggestions and warnings for the days of each element. */
export const FORTUNE_ELEMENT_ADVICE: Readonly<Record<FiveElement, { suggestions: Advice[]; attentions: Advice[] }>> = {
  木: {
    suggestions: [
      { icon: '🌲', label: '亲近自然，去公园或森林散步吸氧' },
      { icon: '📚', label: '适宜阅读学习，规划新项目的启动' },
      { icon: '🥗', label: '多吃绿色蔬菜，养肝明目' },
    ],
    attentions: [
      { icon: '😡', label: '避免情绪激动与动怒，注意控制脾气' },
      { icon: '💨', label: '注意防风保暖，保护关节与头部' },
    ],
  },
  火: {
    suggestions: [
      { icon: '🔥', label: '积极社交，展示自我才华与热情' },
      { icon: '🏃', label: '适度有氧运动，促进血液循环' },
      { icon: '🎨', label: '从事创造性工作，灵感容易迸发' },
    ],
    attentions: [
      { icon: '😤', label: '避免急躁冲动，做决定前深呼吸' },
      { icon: '💔', label: '注意心血管健康，避免剧烈情绪波动' },
    ],
  },
  土: {
    suggestions: [
      { icon: '🧘', label: '脚踏实地，处理具体务实的工作' },
      { icon: '🧹', label: '整理收纳环境，建立内在秩序感' },
      { icon: '🍲', label: '饮食规律清淡，细嚼慢咽养脾胃' },
    ],
    attentions: [
      { icon: '🤔', label: '避免思虑过重，陷入纠结循环' },
      { icon: '🍩', label: '少吃甜食与生冷，防止消化不良' },
    ],
  },
  金: {
    suggestions: [
      { icon: '✂️', label: '进行断舍离，清理不必要的物品' },
      { icon: '📝', label: '制定规则与计划，执行力强' },
      { icon: '🌬️', label: '练习呼吸法，增强肺部能量' },
    ],
    attentions: [
      { icon: '⚔️', label: '避免言语犀利伤人，以和为贵' },
      { icon: '😷', label: '注意呼吸道防护，少去空气浑浊处' },
    ],
  },
  水: {
    suggestions: [
      { icon: '💧', label: '多喝水，泡澡或游泳，与水连接' },
      { icon: '🧠', label: '深度思考与复盘，挖掘内在智慧' },
      { icon: '💤', label: '保证充足睡眠，养精蓄锐' },
    ],
    attentions: [
      { icon: '😨', label: '避免陷入恐惧与焦虑，保持定力' },
      { icon: '❄️', label: '注意腰肾保暖，避免受寒' },
    ],
  },
}
