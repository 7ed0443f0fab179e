import { fileURLToPath } from 'node:url'
import cascadeLayers from '@csstools/postcss-cascade-layers'
import tailwindcss from '@tailwindcss/vite'
import react from '@vitejs/plugin-react'
import { defineConfig, type Plugin } from 'vite'
import { licenses } from './scripts/licenses.ts'
import { olderBrowsers } from './scripts/older-browsers.ts'

// Scripts are only loaded from the application itself. Requests, images and audio may use any URL, as users can enter
// their own, such as that of an AI provider or a local model.
const CONTENT_SECURITY_POLICY = [
  "default-src 'self'",
  "script-src 'self'",
  "style-src 'self' 'unsafe-inline'",
  "worker-src 'self' blob:",
  "font-src 'self' data:",
  'img-src * data: blob:',
  'media-src * data: blob:',
  'connect-src * data: blob:',
  "object-src 'none'",
  "base-uri 'self'",
  "form-action 'none'",
].join('; ')

/** Only for the built page: the development server needs an inline script for hot reloading. */
const contentSecurityPolicy: Plugin = {
  name: 'content-security-policy',
  apply: 'build',
  transformIndexHtml: () => [
    {
      tag: 'meta',
      attrs: { 'http-equiv': 'Content-Security-Policy', content: CONTENT_SECURITY_POLICY },
      injectTo: 'head-prepend',
    },
  ],
}

/** Moves the style sheet below the splash screen: browsers render nothing below a style sheet until it has loaded. */
const splashFirst: Plugin = {
  name: 'splash-first',
  apply: 'build',
  transformIndexHtml: {
    order: 'post',
    handler: (html) => {
      const sheet = /\s*<link rel="stylesheet"[^>]*>/
      return html.replace(sheet, '').replace('</body>', `${html.match(sheet)?.[0].trim() ?? ''}</body>`)
    },
  },
}

/** Not in development, where the nested rules of Tailwind would get a higher specificity than in the build. */
const stylesForOlderBrowsers: Plugin = {
  name: 'styles-for-older-browsers',
  apply: 'build',
  config: () => ({ css: { postcss: { plugins: [olderBrowsers, cascadeLayers()] } } }),
}

type ModuleGraph = { getModuleInfo: (id: string) => { isEntry: boolean; importers: readonly string[] } | null }

/** The results of `isStartModule`, by module id. */
const startModules = new Map<string, boolean>()

/** Whether the application needs a module to start: the entry imports it statically, directly or through others. */
function isStartModule(id: string, graph: ModuleGraph): boolean {
  const known = startModules.get(id)
  if (known !== undefined) return known
  const module = graph.getModuleInfo(id)
  // This ends, as the linter forbids import cycles.
  const importers = module ? [...module.importers] : []
  const isNeeded = !!module?.isEntry || importers.some((importer) => isStartModule(importer, graph))
  startModules.set(id, isNeeded)
  return isNeeded
}

export default defineConfig({
  base: './',
  plugins: [
    react({ jsxImportSource: '@/ui/jsx' }),
    tailwindcss(),
    contentSecurityPolicy,
    splashFirst,
    stylesForOlderBrowsers,
    licenses,
  ],
  resolve: {
    alias: {
      '@': fileURLToPath(new URL('./src', import.meta.url)),
      // The `module` field of the package names a file that it doesn't contain.
      '@xterm/headless': '@xterm/headless/lib-headless/xterm-headless.mjs',
    },
  },
  build: {
    // Phones in China keep the web view that they were sold with. Without Safari, styles would lose its prefixes.
    target: ['chrome92', 'safari16.4', 'firefox128'],
    assetsInlineLimit: 2048,
    reportCompressedSize: false,
    manifest: true,
    // Lazy screens preload only their style sheets: a list of all their scripts would enlarge the first load.
    modulePreload: {
      resolveDependencies: (_file, files, { hostType }) =>
        hostType === 'js' ? files.filter((file) => file.endsWith('.css')) : files,
    },
    rolldownOptions: {
      output: {
        codeSplitting: {
          // One large file compresses much better than many small ones.
          groups: [
            {
              debugName: 'start',
              test: /\/src\/.*\.tsx?$/,
              name: (id, graph) => (isStartModule(id, graph) ? 'start' : null),
            },
          ],
        },
      },
    },
  },
})
