// npm test: types, lint and formatting, tests in Node and Chromium, the build with its size budgets, and three checks
// of the built application: a user's first day, and all of its screens in a new and in an old browser.
import { installPackages, runScript } from './setup.mjs'

installPackages()

runScript('node_modules/typescript/bin/tsc', '--noEmit')
runScript('node_modules/@biomejs/biome/bin/biome', 'check', '--error-on-warnings')
runScript('node_modules/vitest/vitest.mjs', 'run', ...process.argv.slice(2))
runScript('node_modules/vite/bin/vite.js', 'build', '--logLevel', 'warn')
runScript('scripts/budgets.mjs')
runScript('scripts/journey.mjs')
runScript('scripts/walk.mjs')
runScript('scripts/old-web-view.mjs')
