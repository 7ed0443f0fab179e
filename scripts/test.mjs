// npm test: types, lint and formatting, tests in Node and Chromium, the build with its size budgets, and three checks of
// the built application: a user's first day, and all of its screens in a new and in an old browser.
import { installPackages, run, runTool } from './setup.mjs'

installPackages()

runTool('tsc', ['--noEmit'])
runTool('biome', ['check', '--error-on-warnings'])
runTool('vitest', ['run', ...process.argv.slice(2)])
runTool('vite', ['build', '--logLevel', 'warn'])
run('node', ['scripts/budgets.mjs'])
run('node', ['scripts/journey.mjs'])
run('node', ['scripts/walk.mjs'])
run('node', ['scripts/old-web-view.mjs'])
