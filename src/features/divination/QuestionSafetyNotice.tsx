import { HelpInDanger, type HelpInDangerProps } from '@/blocks/chat/HelpInDanger'
import { asksAboutTreatment } from './treatment'

/** For the question of a cast: shows emergency numbers, and refers questions about medical treatment to a doctor. */
export const QuestionSafetyNotice = ({ text, always, className = '' }: HelpInDangerProps) => (
  <>
    <HelpInDanger text={text} always={always} className={className} />
    {asksAboutTreatment(text) && (
      <p className={`text-small text-soft ${className}`}>
        用药、手术和治疗，请先听医生的；这里的结果出自偶然，不能替你决定。
      </p>
    )}
  </>
)
