import { type OverlayTable, upcoming } from '@/blocks/overlays/overlay'

export const dailyOverlays = {
  fengshui: upcoming('风水罗盘'),
  biorhythm: upcoming('今日节律'),
  biorhythm_prediction: upcoming('节律预测', { back: 'pop' }),
  dress: upcoming('穿衣指南'),
  time_aware: upcoming('时间感知'),
  countdown_events: upcoming('倒数日', { back: 'pop' }),
  event_detail: upcoming('节日与节气'),
  almanac: upcoming('黄历择吉'),
} satisfies OverlayTable
