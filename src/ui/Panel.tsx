import { type AsProps, drawAs } from './drawAs'

const KINDS = { filled: '', line: 'panel-line', tint: 'panel-tint', festive: 'panel-festive' }

type PanelTag = 'div' | 'section' | 'footer' | 'li' | 'p' | 'button'

/** A field that is tapped or holds a tool. As a button the whole panel takes the tap. */
export const Panel = <Tag extends PanelTag = 'div'>({
  kind = 'filled',
  ...props
}: AsProps<Tag> & { kind?: keyof typeof KINDS }) =>
  drawAs(`panel ${KINDS[kind]} ${props.as === 'button' ? 'panel-tap' : ''}`, 'div', props as AsProps<Tag>)
