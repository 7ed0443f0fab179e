import type { ComponentProps } from 'react'
import { AiPanel } from '@/blocks/ai/AiPanel'
import { ChartStage } from '../ChartStage'
import { type ReadingQuestion, useChartReading } from './chartQuestions'

const EMPTY = {
  birth: { heading: '命盘细节还没有排出', text: '十神、藏干、纳音与神煞由 AI 按你的四柱推演。' },
  flow: { heading: '流盘还没有排出', text: '大运、流年与流月由 AI 按你的四柱推演。' },
}

type BaziStageProps<Chart> = Pick<ComponentProps<typeof ChartStage<Chart>>, 'chart' | 'children'> & {
  kind: keyof typeof EMPTY
}

export const BaziStage = <Chart,>({ kind, ...stage }: BaziStageProps<Chart>) => (
  <ChartStage
    {...stage}
    empty={{ emblem: '命', ask: '排出命盘', ...EMPTY[kind] }}
    waiting={{ heading: '正在排演八字大盘...', lines: ['AI 命理师正在运用子平逻辑演算您的命局'] }}
    failed={{
      heading: '无法生成命盘',
      lines: ['AI 命理师正在检索您的命运轨迹时遇到重重迷雾。', '请尝试强制重新计算或检查出生信息'],
      retry: '强制重试',
    }}
  />
)

const READING_TITLES = { birth: '生辰深度解析', flow: '流年气场解读' }

export const BaziReading = (question: ReadingQuestion) => (
  <div className="mt-section">
    <AiPanel
      title={READING_TITLES[question.kind]}
      subtitle="AI Spiritual Analysis"
      reading={useChartReading(question)}
      local="尚未生成解读。"
      waiting="正在检索天地气象，解析您的命局逻辑..."
    />
  </div>
)
