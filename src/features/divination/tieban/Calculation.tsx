import { Check } from 'lucide-react'
import { Row, Rows } from '@/ui/rows'
import { Emblem } from './Emblem'

export const TIEBAN_STEPS = [
  '排定四柱八字...',
  '推算先天八卦数...',
  '演化皇极元数...',
  '考刻分定六亲...',
  '提取命运条文...',
] as const

const getStepClass = (index: number, step: number) => {
  if (index === step) return 'animate-breathe'
  return index > step ? 'text-faint' : 'text-soft'
}

/** `step` is the index of the running step; the earlier ones are ticked off. */
export const Calculation = ({ step }: { step: number }) => (
  <div className="pt-section">
    <Emblem step={step} />
    <Rows as="ol" className="mt-section" aria-label="推演步骤">
      {TIEBAN_STEPS.map((title, index) => (
        <Row
          key={title}
          as="li"
          aria-current={index === step ? 'step' : undefined}
          className={getStepClass(index, step)}
        >
          <span className="flex-1">{title}</span>
          {index < step && <Check size={18} className="text-jade" aria-label="已完成" />}
        </Row>
      ))}
    </Rows>
  </div>
)
