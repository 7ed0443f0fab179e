import { Chip } from '@/ui/measures'
import type { Tint } from '@/ui/tint'

const TAGS: Readonly<Partial<Record<Tint, readonly string[]>>> = {
  jade: [
    '心率正常',
    '心率优秀',
    '心率良好',
    '睡眠充足',
    '步数达标',
    '步数优秀',
    '步数良好',
    '活动量适中',
    '能量相对平衡',
    '充沛',
    '平稳',
  ],
  ochre: ['心率偏快', '睡眠一般', '睡眠尚可', '活动量偏低', '步数一般', '步数偏少', '需要活动', '偏低', '需要充电'],
  azure: ['心率偏慢'],
  cinnabar: ['睡眠偏少', '睡眠不足'],
}
const HEALTH_TAG_STYLES = new Map<string, Tint>(
  Object.entries(TAGS).flatMap(([tint, tags]) => tags.map((tag) => [`【${tag}】`, tint as Tint])),
)

/** The AI insight. Its prompt asks for states in brackets, such as 【睡眠充足】; known ones become chips. */
export const InsightText = ({ text }: { text: string }) => (
  <div className="markdown">
    {text.split(/\n+/).map((paragraph, index) => (
      <p key={index}>{paragraph.split(/(【[^【】]*】[，。；、！？]?)/).map(drawPart)}</p>
    ))}
  </div>
)

function drawPart(part: string, index: number) {
  const end = part.indexOf('】') + 1
  const tint = HEALTH_TAG_STYLES.get(part.slice(0, end))
  if (!tint) return part
  return (
    // Keeps the punctuation after a chip on the same line.
    <span key={index} className="whitespace-nowrap">
      <Chip tint={tint}>{part.slice(1, end - 1)}</Chip>
      {part.slice(end)}
    </span>
  )
}
