import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { ContentRenderer } from './ContentRenderer'

// So deep that the Markdown renderer would throw.
test.each([
  ['quotes', '> '.repeat(2500)],
  ['lists', '1. '.repeat(3000)],
])('shows deeply nested %s as plain text', async (_name, opening) => {
  const screen = await render(<ContentRenderer content={`${opening}安`} format="markdown" />)
  await expect.element(screen.getByText(/安$/)).toBeVisible()
  expect(screen.container.querySelector('blockquote, ol')).toBeNull()
})

test('a single line feed becomes a line break only with `lineBreaks`', async () => {
  const screen = await render(<ContentRenderer content={'第一行\n第二行'} format="markdown" lineBreaks />)
  await expect.poll(() => screen.container.querySelectorAll('br').length).toBe(1)
  await screen.rerender(<ContentRenderer content={'第一行\n第二行'} format="markdown" />)
  await expect.poll(() => screen.container.querySelectorAll('br').length).toBe(0)
})

test('with `lineBreaks`, a line that contains only 【…】 becomes a heading, except in code', async () => {
  const text = '【综述】\n平稳。\n- 早睡\n【感情】 \n说【真】话\n```\n【甲】\n```\n【事业】\n稳。\n~~~\n【乙】'
  const screen = await render(<ContentRenderer content={text} format="markdown" lineBreaks />)
  const readHeadings = () => [...screen.container.querySelectorAll('h3')].map((heading) => heading.textContent)
  await expect.poll(readHeadings).toEqual(['【综述】', '【感情】', '【事业】'])
  expect([...screen.container.querySelectorAll('pre')].map((code) => code.textContent.trim())).toEqual([
    '【甲】',
    '【乙】',
  ])
})

test('splits a long text into blocks of 200 lines without losing a line', async () => {
  // The last line of each block is empty.
  const book = Array.from({ length: 401 }, (_, line) => (line % 200 === 199 ? '' : `第${line}行`)).join('\n')
  const screen = await render(<ContentRenderer content={book} format="text" />)
  const text = screen.container.querySelector('pre')!
  expect(text.childElementCount).toBe(3)
  expect(text.textContent).toBe(book)
})

test('shows Markdown of more than a million characters as plain text, with a notice', async () => {
  const screen = await render(<ContentRenderer content={`# 长\n${'字'.repeat(1_000_000)}`} format="markdown" />)
  await expect.element(screen.getByText('文档很长，已按纯文本展示')).toBeVisible()
  expect(screen.container.querySelector('h1')).toBeNull()
})
