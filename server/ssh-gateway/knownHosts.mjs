import { readFileSync, renameSync, writeFileSync } from 'node:fs'

/** Fingerprints of trusted servers, by host and port, in a JSON file that can be edited by hand. */
export function openKnownHosts(file) {
  const read = () => {
    try {
      return JSON.parse(readFileSync(file, 'utf8'))
    } catch (error) {
      if (error.code === 'ENOENT') return {}
      // Returning no hosts would make every server look new, and hide that its key has changed.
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
      // Replaces the file at once, so that a crash can't leave half of it.
      writeFileSync(`${file}.new`, `${text}\n`, { mode: 0o600 })
      renameSync(`${file}.new`, file)
    },
  }
}
