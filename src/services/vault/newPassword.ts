const MIN_LENGTH = 8

/** Returns why a new password is invalid; `undefined` if it is valid. `name` is the screen's word for the password. */
export function findPasswordFault(password: string, repeated: string, name = '密保'): string | undefined {
  if (password.length < MIN_LENGTH) return `${name}必须至少${MIN_LENGTH}位`
  if (repeated !== password) return `两次输入的${name}不一致`
  if (!/[a-z]/i.test(password) || !/[0-9]/.test(password)) return `${name}必须包含数字和字母`
}
