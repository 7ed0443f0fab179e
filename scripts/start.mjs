// npm start: installs what is missing, builds the application and serves it on this machine.
import { installPackages, runScript } from './setup.mjs'

installPackages()
runScript('node_modules/vite/bin/vite.js', 'build', '--logLevel', 'warn')

const { preview } = await import('vite')
const server = await preview({ preview: { host: '127.0.0.1', port: Number(process.env.PORT) || 4173 } })
console.log(`\nSolvane is ready: ${server.resolvedUrls?.local[0]}\nPress Ctrl+C to stop.`)
