import { type AtRule, atRule, type Declaration, type Plugin, type Rule } from 'postcss'

/** Adds `prop: value` after `newer`, for browsers without the feature that `condition` tests. */
function addFallback(newer: Rule | AtRule, condition: string, declaration: Declaration, prop: string, value: string) {
  const rule = (declaration.parent as Rule).clone({ nodes: [declaration.clone({ prop, value })] })
  newer.after(atRule({ name: 'supports', params: `not ${condition}`, nodes: [rule] }))
}

/** Adds fallbacks for styles that Chromium 92 to 110 lack, and prepares the cascade layers for their own plugin. */
export const olderBrowsers: Plugin = {
  postcssPlugin: 'older-browsers',
  Once(root) {
    // Each layer makes the selectors of all later ones longer. These two only set custom properties, so they need none.
    root.walkAtRules('layer', (layer) => {
      layer.params = layer.params.replace(/properties|theme/g, 'base')
    })
    // Also in a sheet without layers: its rules, such as those of the splash screen, come after all layers.
    root.prepend(atRule({ name: 'layer', params: 'base, components, utilities' }))

    // Units of Chromium 105 and 108. This has no effect on values with `var()` or `env()`: browsers only notice later
    // that they can't use them.
    root.walkDecls((declaration) => {
      const value = declaration.value.replace(/(?<=\d)(dv|cq)(?=[wh])/g, 'v')
      if (value !== declaration.value) declaration.cloneBefore({ value })
    })

    // Chromium has these properties since version 104. Tailwind sets the variables, and `rotate` after the others.
    root.walkDecls(/^(translate|scale|rotate)$/, (declaration) => {
      const rotation = declaration.prop === 'rotate' ? `rotate(${declaration.value}) ` : ''
      const transform = `translate(var(--tw-translate-x), var(--tw-translate-y)) ${rotation}scale(var(--tw-scale-x), var(--tw-scale-y))`
      addFallback(declaration.parent as Rule, '(translate: 0)', declaration, 'transform', transform)
    })

    // Tailwind computes mixes with colours of the theme, but not with those that the page sets, such as `--tint`:
    //   before: color-mix(in oklab, var(--tint) 12%, transparent)
    //   after:  linear-gradient(transparent, var(--tint)) 0 12% / 100% 100000%
    // At 12% of its height, the gradient has the mixed colour. It is a thousand times as high as the element, which
    // therefore shows only the colour at this position.
    root.walkAtRules('supports', (newer) => {
      if (!newer.params.startsWith('(color:color-mix')) return
      newer.walkDecls(/^background/, (declaration) => {
        const mix = /^color-mix\(in \w+, (var\(--(?!color-).+) (\d+)%, (.+)\)$/.exec(declaration.value)
        if (!mix) return
        const [, color, percent, background] = mix
        const gradient = `linear-gradient(${background}, ${color}) 0 ${percent}% / 100% 100000%`
        addFallback(newer, newer.params, declaration, 'background', gradient)
      })
    })
  },
}
