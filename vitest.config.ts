import { playwright } from '@vitest/browser-playwright'
import { defineConfig, mergeConfig } from 'vitest/config'
import packages from './package.json' with { type: 'json' }
import { findChromium } from './scripts/setup.mjs'
import viteConfig from './vite.config.ts'

/** Only the gateway's server uses these. */
const ON_SERVERS = ['ssh2', 'ws']

/** Prepared before the first test: a package that is found later reloads the page under the tests that run. */
const PAGE_PACKAGES = [
  ...Object.keys(packages.dependencies).filter((name) => !ON_SERVERS.includes(name)),
  'react-dom/client',
  'react/jsx-dev-runtime',
  'vitest-browser-react',
]

// Rules and stores run in Node (*.test.ts). Screens, and whatever needs the browser's own storage, run in Chromium
// (*.test.tsx, *.page.test.ts).
export default mergeConfig(
  viteConfig,
  defineConfig({
    test: {
      testTimeout: 180_000,
      projects: [
        {
          extends: true,
          test: {
            name: 'rules',
            environment: 'node',
            include: ['src/**/*.test.ts', 'server/**/*.test.ts'],
            exclude: ['src/**/*.page.test.ts'],
            env: { TZ: 'Asia/Shanghai' },
          },
        },
        {
          extends: true,
          optimizeDeps: { include: PAGE_PACKAGES },
          test: {
            name: 'screens',
            include: ['src/**/*.test.tsx', 'src/**/*.page.test.ts'],
            setupFiles: ['src/test/browserSetup.ts'],
            globalSetup: ['src/test/outsideServices.ts'],
            // A busy machine takes seconds to fetch a part that a screen loads when it is needed.
            expect: { poll: { timeout: 10_000 } },
            browser: {
              enabled: true,
              headless: true,
              connectTimeout: 600_000,
              screenshotFailures: false,
              viewport: { width: 390, height: 844 },
              provider: playwright({
                // A button that never comes fails its test sooner than the test's own time.
                actionTimeout: 60_000,
                launchOptions: { executablePath: await findChromium() },
                contextOptions: { locale: 'zh-CN', timezoneId: 'Asia/Shanghai' },
              }),
              instances: [{ browser: 'chromium' }],
            },
          },
        },
      ],
    },
  }),
)
