import { Secret, TOTP } from 'otpauth'
import type { TotpAccount } from '@/services/vault/totpAccounts'

const PERIOD_SECONDS = 30
/** Shown for an invalid key. */
export const NO_CODE = '------'

const withoutBlanks = (secret: string) => secret.replace(/\s/g, '')

export const isBase32Secret = (secret: string) => /^[a-z2-7]+=*$/i.test(withoutBlanks(secret))

export const normalizeSecret = (secret: string) => withoutBlanks(secret).toUpperCase()

/** Number of 30-second periods since the epoch. Each has its own code. */
export const getPeriod = (now: Date) => Math.floor(now.getTime() / 1000 / PERIOD_SECONDS)

export const getSecondsLeft = (now: Date) => PERIOD_SECONDS - (Math.floor(now.getTime() / 1000) % PERIOD_SECONDS)

export function makeCode(secret: string, period: number): string {
  if (!isBase32Secret(secret)) return NO_CODE
  try {
    const timestamp = period * PERIOD_SECONDS * 1000
    return new TOTP({ secret: Secret.fromBase32(normalizeSecret(secret)) }).generate({ timestamp })
  } catch {
    // One account must not hide the codes of the others.
    return NO_CODE
  }
}

/** The code of each account in a period, by its id. */
export const refreshCodes = (accounts: readonly TotpAccount[], period: number): ReadonlyMap<string, string> =>
  new Map(accounts.map(({ id, secret }) => [id, makeCode(secret, period)]))
