import { expect, test } from 'vitest'

test('no two modules have names that macOS and Windows treat as equal', () => {
  const modules = Object.keys(import.meta.glob('../**/*.{ts,tsx}'))
  // Imports leave out the extension, and these systems ignore upper and lower case.
  const names = modules.map((path) => path.replace(/\.tsx?$/, '').toLowerCase())
  expect(names.filter((name, index) => names.indexOf(name) !== index)).toEqual([])
})
