import { parseJsonOrThrow } from '@/platform/storedValue'

/**
 * What a password locks: a text of 12 random bytes, then the JSON of the contents under AES-GCM, all in Base64. It
 * opens on any device with the same password and salt.
 */

/** Where the locked passwords lie. */
export const VAULT_STORAGE_KEY = 'solvane_password_vault'

/** Earlier versions kept a digest of the master password, from which it can be guessed. */
export const EARLIER_DIGEST = 'solvane_master_password_hash'

/** A setting of the build. What was locked with another salt stays shut. */
const VAULT_KDF_SALT = import.meta.env.VITE_VAULT_KDF_SALT || 'local-vault-salt-text'
const ITERATIONS = 100_000
const CIPHER = 'AES-GCM'
const VECTOR_LENGTH = 12
const TAG_LENGTH = 16

/** A page on plain HTTP is given no encryption. */
export const canEncrypt = () => globalThis.crypto?.subtle !== undefined

/** Each operation derives its key anew, which takes a cheap phone a noticeable moment. */
export const vaultCrypto = { deriveKey, encrypt, decrypt }

async function deriveKey(password: string): Promise<CryptoKey> {
  const material = await crypto.subtle.importKey('raw', toBytes(password), 'PBKDF2', false, ['deriveKey'])
  const derivation = { name: 'PBKDF2', hash: 'SHA-256', salt: toBytes(VAULT_KDF_SALT), iterations: ITERATIONS }
  return crypto.subtle.deriveKey(derivation, material, { name: CIPHER, length: 256 }, false, ['encrypt', 'decrypt'])
}

async function encrypt(contents: unknown, password: string): Promise<string> {
  try {
    const key = await deriveKey(password)
    const iv = crypto.getRandomValues(new Uint8Array(VECTOR_LENGTH))
    const data = await crypto.subtle.encrypt({ name: CIPHER, iv }, key, toBytes(JSON.stringify(contents)))
    return toBase64(new Uint8Array([...iv, ...new Uint8Array(data)]))
  } catch (error) {
    console.error('加密失败:', error)
    throw error
  }
}

async function decrypt(blob: string, password: string): Promise<unknown> {
  try {
    const key = await deriveKey(password)
    const bytes = fromBase64(blob)
    // The browser would call this a wrong password.
    if (bytes.length < VECTOR_LENGTH + TAG_LENGTH) throw new Error('The encrypted text is cut off')
    const [iv, data] = [bytes.slice(0, VECTOR_LENGTH), bytes.slice(VECTOR_LENGTH)]
    return parse(new TextDecoder().decode(await crypto.subtle.decrypt({ name: CIPHER, iv }, key, data)))
  } catch (error) {
    console.error('解密失败:', error)
    throw error
  }
}

/** Whether `decrypt` failed since the password, or the text, is not the one that was used. */
export const isWrongPassword = (error: unknown) => error instanceof DOMException && error.name === 'OperationError'

/** The parser's own message would quote what was decrypted, and end up in the log. */
function parse(text: string): unknown {
  try {
    return parseJsonOrThrow(text)
  } catch {
    throw new SyntaxError('The decrypted text is no JSON')
  }
}

const toBytes = (text: string) => new TextEncoder().encode(text)
const toBase64 = (bytes: Uint8Array) => btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''))
const fromBase64 = (text: string) => Uint8Array.from(atob(text), (letter) => letter.charCodeAt(0))
