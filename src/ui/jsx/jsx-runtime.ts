import { jsxs as createElement, Fragment, jsx } from 'react/jsx-runtime'
import { joinTexts } from './joinTexts'

export { Fragment, jsx }

/** For elements with several children. */
export const jsxs: typeof createElement = (type, props, key) => createElement(type, joinTexts(props), key)
