// npm test: types, lint and formatting, the rules in Node, the screens in Chromium, the build with its size budgets,
// a first day with the built application, and a walk through all its screens.
import { installPackages, run, runTool } from './setup.mjs'

installPackages()

runTool('tsc', ['--noEmit'])
runTool('biome', ['check', '--error-on-warnings'])
runTool('vitest', ['run', ...process.argv.slice(2)])
runTool('vite', ['build', '--logLevel', 'warn'])
run('node', ['scripts/budgets.mjs'])
run('node', ['scripts/journey.mjs'])
run('node', ['scripts/walk.mjs'])
