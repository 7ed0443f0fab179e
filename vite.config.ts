import { fileURLToPath } from 'node:url'
import tailwindcss from '@tailwindcss/vite'
import react from '@vitejs/plugin-react'
import { defineConfig, type Plugin } from 'vite'

// Scripts come from the application itself and nowhere else. Requests, pictures and music may come from the addresses
// that the person sets (AI providers, a local model) or that features name.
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

/** The development page needs an inline script for hot reloading, so only the built page carries the policy. */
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

/** A style sheet holds back what stands behind it, so it comes after the splash. */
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

type ModuleGraph = { getModuleInfo: (id: string) => { isEntry: boolean; importers: readonly string[] } | null }

const startModules = new Map<string, boolean>()

/** Whether the application needs a module before it can start: the entry imports it, by way of others or itself. */
function isStartModule(id: string, graph: ModuleGraph): boolean {
  const known = startModules.get(id)
  if (known !== undefined) return known
  const module = graph.getModuleInfo(id)
  const importers = module ? [...module.importers] : []
  const needed = !!module?.isEntry || importers.some((importer) => isStartModule(importer, graph))
  startModules.set(id, needed)
  return needed
}

export default defineConfig({
  base: './',
  plugins: [react(), tailwindcss(), contentSecurityPolicy, splashFirst],
  resolve: {
    alias: {
      '@': fileURLToPath(new URL('./src', import.meta.url)),
      // The package names a module for browsers that it doesn't contain.
      '@xterm/headless': '@xterm/headless/lib-headless/xterm-headless.mjs',
    },
  },
  build: {
    target: 'es2022',
    assetsInlineLimit: 2048,
    reportCompressedSize: false,
    manifest: true,
    // A screen's scripts find each other soon enough; a list of them all would weigh on the first load.
    modulePreload: {
      resolveDependencies: (_file, files, { hostType }) =>
        hostType === 'js' ? files.filter((file) => file.endsWith('.css')) : files,
    },
    rolldownOptions: {
      output: {
        codeSplitting: {
          // Together they compress much better than as many small files.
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
