import { jsxDEV as createElement, Fragment } from 'react/jsx-dev-runtime'
import { joinTexts } from './joinTexts'

export { Fragment }

/** `hasSeveral`: the children are written one by one in JSX, not passed as a list. */
export const jsxDEV: typeof createElement = (type, props, key, hasSeveral, ...source) =>
  createElement(type, hasSeveral ? joinTexts(props) : props, key, hasSeveral, ...source)
