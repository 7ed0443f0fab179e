/**
 * Renders prompt templates. A template is a list of nodes: text with placeholders, conditions, and loops over lists.
 */

export type TemplateCondition =
  | { op: 'exists'; key: string }
  | { op: 'equals'; key: string; value: string }
  | { op: 'not'; condition: TemplateCondition }
  | { op: 'and'; conditions?: TemplateCondition[] }
  | { op: 'or'; conditions?: TemplateCondition[] }

export type TemplateNode =
  | { type: 'text'; text: string }
  | { type: 'if'; condition: TemplateCondition; then: TemplateNode[]; else?: TemplateNode[] }
  | { type: 'each'; list_key: string; as: string; separator?: string; body: TemplateNode[] }

type TemplateVars = Record<string, unknown>
type RenderContext = { vars: TemplateVars; lists?: Record<string, (string | Record<string, unknown>)[]> }
type RenderOptions = { strict?: boolean }

type RenderTrace = {
  used_placeholders: { key: string; value: string }[]
  missing_placeholders: string[]
  used_lists: string[]
  used_conditions: { op: string; detail: string; result: boolean }[]
}

/** `${name}` with lower-case letters, digits and underscores; anything else is plain text. */
const PLACEHOLDER_PATTERN = /\$\{([a-z0-9_]+)\}/g

const toText = (value: unknown) => (value === null || value === undefined ? '' : String(value))

const fillPlaceholders = (
  text: string,
  vars: TemplateVars,
  trace: RenderTrace,
  { strict = false }: RenderOptions = {},
) =>
  text.replace(PLACEHOLDER_PATTERN, (placeholder, key: string) => {
    if (Object.hasOwn(vars, key)) {
      const value = toText(vars[key])
      trace.used_placeholders.push({ key, value })
      return value
    }
    if (strict) throw new Error(`Missing placeholder: ${key}`)
    if (!trace.missing_placeholders.includes(key)) trace.missing_placeholders.push(key)
    return placeholder
  })

function evaluateTemplateCondition(condition: TemplateCondition, vars: TemplateVars, trace: RenderTrace): boolean {
  const { detail, result } = evaluateWithDetail(condition, vars, trace)
  trace.used_conditions.push({ op: condition.op, detail, result })
  return result
}

function evaluateWithDetail(condition: TemplateCondition, vars: TemplateVars, trace: RenderTrace) {
  const holds = (inner: TemplateCondition) => evaluateTemplateCondition(inner, vars, trace)
  // Falsy values such as 0 count as missing; the text "0" does not.
  const read = (key: string) => toText((Object.hasOwn(vars, key) && vars[key]) || '')
  switch (condition.op) {
    case 'exists':
      return { detail: `${condition.key} exists`, result: read(condition.key).trim() !== '' }
    case 'equals':
      return { detail: `${condition.key} == ${condition.value}`, result: read(condition.key) === condition.value }
    case 'not':
      return { detail: `not(${condition.condition.op})`, result: !holds(condition.condition) }
    case 'and': {
      const { conditions = [] } = condition
      return { detail: `and(${conditions.length})`, result: conditions.every(holds) }
    }
    default: {
      const { conditions = [] } = condition
      return { detail: `or(${conditions.length})`, result: conditions.some(holds) }
    }
  }
}

/** The variables for a list item: `name` for a text, `name_field` for each field of an object. */
function toItemVars(as: string, item: string | Record<string, unknown>): Record<string, string> {
  const name = as.trim()
  if (!name) return {}
  if (typeof item === 'string') return { [name]: item }
  return Object.fromEntries(Object.entries(item).map(([field, value]) => [`${name}_${field}`, toText(value)]))
}

function renderTemplateNodes(
  nodes: readonly TemplateNode[],
  context: RenderContext,
  trace: RenderTrace,
  options?: RenderOptions,
): string {
  const render = (node: TemplateNode): string => {
    switch (node.type) {
      case 'text':
        return fillPlaceholders(node.text, context.vars, trace, options)
      case 'if': {
        const holds = evaluateTemplateCondition(node.condition, context.vars, trace)
        return renderTemplateNodes((holds ? node.then : node.else) ?? [], context, trace, options)
      }
      case 'each':
        trace.used_lists.push(node.list_key)
        return (context.lists?.[node.list_key] ?? [])
          .map((item) => {
            const vars = { ...context.vars, ...toItemVars(node.as, item) }
            return renderTemplateNodes(node.body, { ...context, vars }, trace, options)
          })
          .filter(Boolean)
          .join(node.separator ?? '')
    }
  }
  return nodes.map(render).join('')
}

/** In strict mode, throws at the first placeholder without a variable. */
export function renderPromptTemplate(nodes: readonly TemplateNode[], context: RenderContext, options?: RenderOptions) {
  const trace: RenderTrace = { used_placeholders: [], missing_placeholders: [], used_lists: [], used_conditions: [] }
  const text = renderTemplateNodes(nodes, context, trace, options)
    .replaceAll('\r\n', '\n')
    .replace(/\n{3,}/g, '\n\n')
    .trim()
  return { text, trace }
}
