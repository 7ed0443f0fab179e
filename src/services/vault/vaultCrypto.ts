/**
 * Encrypts data with a password. The result is the Base64 text of a random IV (12 bytes) and the JSON encrypted with
 * AES-GCM. Any device with the same password and salt can decrypt it.
 */

import { parseJsonOrThrow } from '@/platform/storedValue'

/** The key of the encrypted password vault in the key-value store. */
export const VAULT_STORAGE_KEY = 'solvane_password_vault'

/** Earlier versions stored a hash of the master password here, from which the password could be guessed. */
export const LEGACY_PASSWORD_HASH_KEY = 'solvane_master_password_hash'

/**
 * A build setting, the same for all vaults: they are saved without their salt, so with a random one, none of the
 * existing vaults could be decrypted.
 */
const VAULT_KDF_SALT = import.meta.env.VITE_VAULT_KDF_SALT || 'local-vault-salt-text'
const KDF_ITERATIONS = 100_000
const CIPHER = 'AES-GCM'
const IV_BYTES = 12
const TAG_BYTES = 16

/** `false` without HTTPS, where browsers don't offer Web Crypto. */
export const canEncrypt = () => globalThis.crypto?.subtle !== undefined

/** Each call derives the key again, which takes noticeable time on cheap phones. */
export const vaultCrypto = { deriveKey, encrypt, decrypt }

async function deriveKey(password: string): Promise<CryptoKey> {
  const material = await crypto.subtle.importKey('raw', toBytes(password), 'PBKDF2', false, ['deriveKey'])
  const derivation = { name: 'PBKDF2', hash: 'SHA-256', salt: toBytes(VAULT_KDF_SALT), iterations: KDF_ITERATIONS }
  return crypto.subtle.deriveKey(derivation, material, { name: CIPHER, length: 256 }, false, ['encrypt', 'decrypt'])
}

async function encrypt(contents: unknown, password: string): Promise<string> {
  try {
    const key = await deriveKey(password)
    const iv = crypto.getRandomValues(new Uint8Array(IV_BYTES))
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
    // Otherwise the browser would throw the same error as for a wrong password.
    if (bytes.length < IV_BYTES + TAG_BYTES) throw new Error('The encrypted text is truncated')
    const iv = bytes.slice(0, IV_BYTES)
    const data = await crypto.subtle.decrypt({ name: CIPHER, iv }, key, bytes.slice(IV_BYTES))
    return parseDecrypted(new TextDecoder().decode(data))
  } catch (error) {
    console.error('解密失败:', error)
    throw error
  }
}

/** Whether `decrypt` rejected because the password is wrong. A modified text causes the same error. */
export const isWrongPassword = (error: unknown) => error instanceof DOMException && error.name === 'OperationError'

/** Replaces the parser's error, whose message would put decrypted text into the log. */
function parseDecrypted(text: string): unknown {
  try {
    return parseJsonOrThrow(text)
  } catch {
    throw new SyntaxError('The decrypted text is not valid JSON')
  }
}

const toBytes = (text: string) => new TextEncoder().encode(text)
const toBase64 = (bytes: Uint8Array) => btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''))
const fromBase64 = (text: string) => Uint8Array.from(atob(text), (letter) => letter.charCodeAt(0))
