import { playwright } from '@vitest/browser-playwright'
import { defineConfig, mergeConfig } from 'vitest/config'
import { findChromium } from './scripts/setup.mjs'
import viteConfig from './vite.config.ts'

// Rules and stores run in Node (*.test.ts). Screens, and whatever needs the browser's own storage, run in Chromium
// (*.test.tsx, *.page.test.ts).
export default mergeConfig(
  viteConfig,
  defineConfig({
    test: {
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
          test: {
            name: 'screens',
            include: ['src/**/*.test.tsx', 'src/**/*.page.test.ts'],
            setupFiles: ['src/test/screens.ts'],
            globalSetup: ['src/test/outsideServices.ts'],
            // A busy machine takes seconds to fetch a part that a screen loads when it is needed.
            expect: { poll: { timeout: 10_000 } },
            testTimeout: 45_000,
            browser: {
              enabled: true,
              headless: true,
              screenshotFailures: false,
              viewport: { width: 390, height: 844 },
              provider: playwright({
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
