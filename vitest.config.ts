import { playwright } from '@vitest/browser-playwright'
import { defineConfig, mergeConfig } from 'vitest/config'
import packages from './package.json' with { type: 'json' }
import { findChromium } from './scripts/setup.mjs'
import viteConfig from './vite.config.ts'

/** Packages that only the SSH gateway uses. */
const SERVER_PACKAGES = ['ssh2', 'ws']

/** Bundled before the first test: if Vite found a new package later, it would reload the page during a test. */
const PAGE_PACKAGES = [
  ...Object.keys(packages.dependencies).filter((name) => !SERVER_PACKAGES.includes(name)),
  'react-dom/client',
  'react/jsx-dev-runtime',
  'vitest-browser-react',
]

// Logic is tested in Node (*.test.ts), screens and browser storage in Chromium (*.test.tsx, *.page.test.ts).
export default mergeConfig(
  viteConfig,
  defineConfig({
    test: {
      // This and `connectTimeout` are long enough for a busy machine that runs all tests at once.
      testTimeout: 180_000,
      // Read only here, not in the project that uses the browser.
      browser: { connectTimeout: 600_000 },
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
            // On a busy machine, components that are loaded lazily take seconds to appear.
            expect: { poll: { timeout: 10_000 } },
            browser: {
              enabled: true,
              headless: true,
              screenshotFailures: false,
              viewport: { width: 390, height: 844 },
              provider: playwright({
                // Shorter than `testTimeout`, so that a missing button fails its test sooner.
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
