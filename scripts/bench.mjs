// npm run bench: measures calculations in operations per second. Each `*.bench.ts` in `src` exports `benchmarks`, an
// object of `{ operations, run, baseline }` by name: `run` may be async and performs that many operations; the optional
// `baseline` does the same in another way, for comparison.
// `npm run bench -- calendar` runs only the files whose path contains "calendar".
import { readdirSync } from 'node:fs'
import { sep } from 'node:path'
import { performance } from 'node:perf_hooks'
import { fileURLToPath } from 'node:url'
import { createServer } from 'vite'

const ROOT = fileURLToPath(new URL('..', import.meta.url))
const WARM_UP_MS = 200
const MEASURE_MS = 1000

/** Repeats `run` for this time, and returns how often it ran per second. */
async function repeatFor(milliseconds, run) {
  const start = performance.now()
  let runs = 0
  while (performance.now() - start < milliseconds) {
    const pending = run()
    // Awaiting the result of a fast synchronous function would take longer than the function.
    if (pending instanceof Promise) await pending
    runs++
  }
  return (runs * 1000) / (performance.now() - start)
}

async function measureOperationsPerSecond(run, operations) {
  await repeatFor(WARM_UP_MS, run)
  return (await repeatFor(MEASURE_MS, run)) * operations
}

const formatCount = (value) => Math.round(value).toLocaleString('en-US').padStart(12)

const filter = process.argv[2] ?? ''
const files = readdirSync(`${ROOT}/src`, { recursive: true })
  .map((file) => file.replaceAll(sep, '/'))
  .filter((file) => file.endsWith('.bench.ts') && file.includes(filter))
const server = await createServer({
  root: ROOT,
  logLevel: 'error',
  appType: 'custom',
  server: { middlewareMode: true, watch: null, ws: false },
  optimizeDeps: { noDiscovery: true },
})

try {
  for (const file of files) {
    const { benchmarks } = await server.ssrLoadModule(`/src/${file}`)
    for (const [name, { operations, run, baseline }] of Object.entries(benchmarks)) {
      const speed = await measureOperationsPerSecond(run, operations)
      console.log(`${formatCount(speed)} per second  ${name}`)
      if (!baseline) continue
      const baselineSpeed = await measureOperationsPerSecond(baseline, operations)
      const ratio = (speed / baselineSpeed).toFixed(1)
      console.log(`${formatCount(baselineSpeed)} per second  baseline; above: ${ratio} times as fast`)
    }
  }
} finally {
  await server.close()
}
