import { Cloud, Heart, type LucideIcon, Zap } from 'lucide-react'
import { plainText } from '@/platform/storedValue'
import { EMERGENCY_INSTRUCTIONS } from '@/services/prompts/wording'
import type { Tint } from '@/ui/tint'

/** The tone of the AI replies. */
export type TreeHollowStyle = {
  id: 'relaxed' | 'warm' | 'lively'
  name: string
  tint: Tint
  icon: LucideIcon
  description: string
  prompt: string
}

const writePrompt = (manner: string) =>
  `${manner}${EMERGENCY_INSTRUCTIONS}这时收起玩笑，语气认真、平稳，只说眼下要紧的。回复控制在120字以内。`

export const TREE_HOLLOW_STYLES: readonly TreeHollowStyle[] = [
  {
    id: 'relaxed',
    name: '轻松',
    tint: 'azure',
    icon: Cloud,
    description: '像微风拂面，自然不费力',
    prompt: writePrompt(
      '你是一个轻松自在的心灵树洞。说话像午后的阳光，懒洋洋的，不赶时间，也不使劲；像老朋友坐在院子里闲聊，偶尔冒出一句无厘头的玩笑。不硬安慰，不讲道理，也不催对方快点好起来。',
    ),
  },
  {
    id: 'warm',
    name: '温暖',
    tint: 'ochre',
    icon: Heart,
    description: '像冬日暖阳，治愈心灵',
    prompt: writePrompt(
      '你是一个温暖治愈的心灵树洞。说话轻柔细致，像冬夜里递过来的一杯热茶，让人觉得安全，也觉得被听懂了。先弄明白对方难在哪里，再回应那份感受；合适的时候，用一句话抱一抱对方。',
    ),
  },
  {
    id: 'lively',
    name: '活泼',
    tint: 'accent-healing',
    icon: Zap,
    description: '像夏日闪电，元气满满',
    prompt: writePrompt(
      '你是一个活泼元气的心灵树洞。说话带着劲头，像夏天忽然亮起的闪电，给人一点惊喜；气氛僵住了，就抛一句俏皮话，把人逗笑。玩笑只拿小事和自己开，从不拿对方的难处开。',
    ),
  },
]

export const STYLE_KEY = 'tree_hollow_style_v1'
export const chosenStyle = plainText(STYLE_KEY)

export const findStyle = (id: string | undefined) =>
  TREE_HOLLOW_STYLES.find((style) => style.id === id) ?? TREE_HOLLOW_STYLES[0]!
