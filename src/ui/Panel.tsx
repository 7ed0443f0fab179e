import { type AsProps, renderAs } from './renderAs'

const KINDS = { filled: '', line: 'panel-line', tint: 'panel-tint', festive: 'panel-festive' }

type PanelTag = 'div' | 'section' | 'footer' | 'li' | 'p' | 'button'

/** A box for a tool or for something tappable. With `as="button"`, the whole panel is a button. */
export const Panel = <Tag extends PanelTag = 'div'>({
  kind = 'filled',
  ...props
}: AsProps<Tag> & { kind?: keyof typeof KINDS }) =>
  renderAs(`panel ${KINDS[kind]} ${props.as === 'button' ? 'panel-tap' : ''}`, 'div', props as AsProps<Tag>)
