/*
 * Checks the format of encrypted texts, the errors of `decrypt` and the rules for new passwords.
 * The encryption is real, so the tests also cover the key derivation. Errors matter as much as
 * results here: callers tell a wrong password from damaged data by them, and they are logged, so
 * they must not contain decrypted text.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { findPasswordFault } from './newPassword'
import { isWrongPassword, vaultCrypto } from './vaultCrypto'

const logError = vi.spyOn(console, 'error').mockImplementation(() => {})
// `void` matters: `mockClear` returns the mock, and Vitest would call a returned function as
// cleanup.
beforeEach(() => void logError.mockClear())

/** Encrypted with the password abc12345. */
const KNOWN =
  'AAECAwQFBgcICQoLonkC+1b68LmkWXs7jIGguQIlRV1sxi9TqlskGJZfSX1M9WLMdTUUBn/rWf+kSd5nMgMV2jluD4KC/Bd+GsXfX57LjMMzARk='

/**
 * Turns the expected rejection into a value. An unexpected success still fails the test, as the
 * second handler doesn't catch errors of the first.
 */
const failureOf = (opening: Promise<unknown>) =>
  opening.then(
    () => expect.unreachable(),
    (error: unknown) => error,
  )

// Fails if the salt, the iterations or the position of the IV change, which would make existing
// vaults unreadable.
test('decrypts a text that another device encrypted', async () => {
  expect(await vaultCrypto.decrypt(KNOWN, 'abc12345')).toEqual({
    passwords: [],
    createdAt: '2026-01-01T00:00:00.000Z',
  })
})

test('encrypts the same contents differently each time, and decrypts them only with the password', async () => {
  const contents = { passwords: [{ value: '山高水长🔑' }] }
  const [first, second] = await Promise.all([1, 2].map(() => vaultCrypto.encrypt(contents, '密保abc123')))
  expect(first).not.toBe(second)
  expect(await vaultCrypto.decrypt(first!, '密保abc123')).toEqual(contents)
  expect(isWrongPassword(await failureOf(vaultCrypto.decrypt(first!, '密保abc124')))).toBe(true)
})

/** 27 bytes, one less than an initialisation vector and an authentication tag have. */
const TRUNCATED = KNOWN.slice(0, 36)

// `atob` also throws a `DOMException`, but with another name, so checking the type alone wouldn't
// be enough.
test.each(['no Base64!', TRUNCATED])('does not report invalid data as a wrong password: %s', async (blob) => {
  expect(isWrongPassword(await failureOf(vaultCrypto.decrypt(blob, 'abc12345')))).toBe(false)
})

test('never logs decrypted text', async () => {
  // The parser's error would quote the text.
  vi.spyOn(JSON, 'stringify').mockReturnValueOnce('hunter2 is no JSON')
  // Encrypts the mocked text instead of `{}`, so decryption succeeds and only parsing fails.
  const blob = await vaultCrypto.encrypt({}, 'abc12345')
  await failureOf(vaultCrypto.decrypt(blob, 'abc12345'))
  expect(logError).toHaveBeenCalledOnce()
  expect(logError.mock.lastCall!.map(String).join()).not.toContain('hunter2')
})

// The first row breaks two rules and gets the message for the length, which is checked first.
// Chinese characters count towards the length but not as letters.
test.each([
  ['abc1234', 'else', '密保必须至少8位'],
  ['abc12345', 'abc12346', '两次输入的密保不一致'],
  ['山高水长明月清风12', '山高水长明月清风12', '密保必须包含数字和字母'],
  ['abcdefgh', 'abcdefgh', '密保必须包含数字和字母'],
  ['abcdefg1', 'abcdefg1', undefined],
])('a new password %s, repeated as %s: %s', (password, repeated, fault) => {
  expect(findPasswordFault(password, repeated)).toBe(fault)
})
