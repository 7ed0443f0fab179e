// npm run ssh-gateway: carries the terminal's sessions from a browser to SSH servers.
import { homedir } from 'node:os'
import { join } from 'node:path'
import { parseArgs } from 'node:util'
import { openGateway } from './gateway.mjs'

const { values } = parseArgs({
  options: {
    host: { type: 'string', default: '127.0.0.1' },
    port: { type: 'string', default: '3001' },
    origin: { type: 'string', multiple: true, default: [] },
    'known-hosts': { type: 'string', default: join(homedir(), '.solvane-ssh-known-hosts.json') },
  },
})

const { url } = await openGateway({
  host: values.host,
  port: Number(values.port),
  origins: values.origin,
  knownHostsFile: values['known-hosts'],
})
console.log(`The SSH gateway is ready: ${url}\nPress Ctrl+C to stop.`)
