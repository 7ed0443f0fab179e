import { expect, test } from 'vitest'
import { renderPromptTemplate, type TemplateCondition, type TemplateNode } from './templateEngine'
import { PROMPT_TEMPLATES } from './templates'

const text = (value: string): TemplateNode => ({ type: 'text', text: value })
const render = (nodes: TemplateNode[], vars = {}, lists = {}, strict = false) =>
  renderPromptTemplate(nodes, { vars, lists }, { strict })

test.each([
  ['inserts a value, but fills no placeholder inside it', '${a}', { a: '${b}', b: 'x' }, '${b}'],
  ['inserts nothing for null', '[${a}]', { a: null }, '[]'],
  ['leaves names with capitals', '${Big}', { Big: 'x' }, '${Big}'],
])('%s', (_, template, vars, rendered) => {
  expect(render([text(template)], vars).text).toBe(rendered)
})

test('leaves a placeholder without a variable, and reports it once; in strict mode, throws', () => {
  const { text: rendered, trace } = render([text('${none}${none}')])
  expect(rendered).toBe('${none}${none}')
  expect(trace.missing_placeholders).toEqual(['none'])
  expect(() => render([text('${none}')], {}, {}, true)).toThrow('Missing placeholder: none')
})

test.each<[TemplateCondition, boolean]>([
  [{ op: 'exists', key: 'zeroText' }, true],
  [{ op: 'exists', key: 'zero' }, false],
  [{ op: 'exists', key: 'blank' }, false],
  [{ op: 'equals', key: 'absent', value: '' }, true],
  [{ op: 'not', condition: { op: 'exists', key: 'absent' } }, true],
  [{ op: 'and' }, true],
  [{ op: 'or', conditions: [] }, false],
])('evaluates %j to %s', (condition, holds) => {
  const nodes: TemplateNode[] = [{ type: 'if', condition, then: [text('yes')], else: [text('no')] }]
  expect(render(nodes, { zeroText: '0', zero: 0, blank: '  ' }).text).toBe(holds ? 'yes' : 'no')
})

test('renders a list with the variables of each item, and skips empty items', () => {
  // An object sets `cat_name`, a text sets `cat`. Both are empty outside the list.
  const body = [text('${cat_name}${cat}')]
  const nodes: TemplateNode[] = [{ type: 'each', list_key: 'list', as: 'cat', separator: '、', body }, text('|${cat}')]
  const lists = { list: [{ name: '餐饮' }, { name: null }, '交通'] }
  expect(render(nodes, { cat: '', cat_name: '' }, lists).text).toBe('餐饮、交通|')
})

test('the finance template depends on the risk level', () => {
  const vars = Object.fromEntries(
    'period income expense balance savings_rate cutoff_line cutoff_distance'.split(' ').map((key) => [key, '1']),
  )
  const advice = (risk_level: string) =>
    render(PROMPT_TEMPLATES.gemini_financial_analysis_v1.nodes, { ...vars, risk_level }, {}, true).text
  expect(advice('danger')).toContain('跌破安全线')
  expect(advice('warning')).toContain('接近警戒线')
  expect(advice('good')).toContain('保持良好状态')
})
