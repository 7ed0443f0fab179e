import { Chips } from '@/ui/measures'
import { Spoken } from '@/ui/Spoken'

type ActivitiesProps = { name: '宜' | '忌'; items: readonly string[]; className: string }

/** The favourable or unfavourable activities of a day. */
export const Activities = ({ name, items, className }: ActivitiesProps) => (
  <div className={className}>
    <Spoken text={`${name}：${items.join('、')}`}>
      <b className={`font-display font-semibold text-title ${name === '宜' ? 'text-jade' : 'text-cinnabar'}`}>{name}</b>
      <Chips words={items} tint={name === '宜' ? 'jade' : 'cinnabar'} wraps />
    </Spoken>
  </div>
)
