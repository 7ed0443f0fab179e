import { readFileSync, renameSync, writeFileSync } from 'node:fs'

/** The fingerprints of the servers that were trusted, by host and port, in a file that can be edited by hand. */
export function openKnownHosts(file) {
  const read = () => {
    try {
      return JSON.parse(readFileSync(file, 'utf8'))
    } catch (error) {
      if (error.code === 'ENOENT') return {}
      // An unreadable file must not make every server unknown again.
      throw new Error(`读不出已信任的服务器：${file}`, { cause: error })
    }
  }
  return {
    file,
    find: (server) => {
      const hosts = read()
      return Object.hasOwn(hosts, server) ? hosts[server] : undefined
    },
    trust(server, fingerprint) {
      const text = JSON.stringify({ ...read(), [server]: fingerprint }, null, 2)
      writeFileSync(`${file}.new`, `${text}\n`, { mode: 0o600 })
      renameSync(`${file}.new`, file)
    },
  }
}
